import { existsSync } from 'node:fs';
import { chromium, type Browser, type BrowserContextOptions, type Page } from 'playwright-core';
import { startService } from '../service';
import { clockScript } from './clock';

type Options = Pick<BrowserContextOptions, 'colorScheme' | 'viewport'> &
  Parameters<typeof startService>[0] & {
    /** with one that only beeps; otherwise every recording is refused */
    microphone?: boolean;
  };

/**
 * The built app and a service of its own on a free port, in a phone-sized browser. `newPage` gives a second
 * device: nothing is shared with the first but the service.
 */
export async function openApp({
  colorScheme = 'light',
  viewport,
  microphone,
  ...serviceOptions
}: Options = {}) {
  const webRoot = process.env.WEB_ROOT ?? 'dist-web';
  if (!existsSync(`${webRoot}/index.html`))
    throw new Error('There is no web build: run "npm test -- web" first');
  const service = await startService({ port: 0, webRoot, ...serviceOptions });
  const browser: Browser = await chromium.launch({
    executablePath: process.env.CHROMIUM_PATH || '/usr/bin/chromium',
    args: [
      '--disable-background-networking',
      '--disable-component-update',
      '--disable-sync',
      ...(microphone ? ['--use-fake-ui-for-media-stream', '--use-fake-device-for-media-stream'] : []),
    ],
  });

  async function newPage(timezoneId = 'UTC'): Promise<Page> {
    const context = await browser.newContext({
      viewport: viewport ?? { width: 390, height: 844 },
      hasTouch: true,
      isMobile: true,
      colorScheme,
      timezoneId,
      locale: 'en-US',
    });
    context.setDefaultTimeout(30_000);
    await context.addInitScript(clockScript);
    const page = await context.newPage();
    await page.goto(service.address);
    return page;
  }

  return {
    service,
    page: await newPage(),
    newPage,
    async close() {
      await browser.close();
      await service.close();
    },
  };
}
