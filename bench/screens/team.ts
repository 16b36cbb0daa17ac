import { readdirSync, statSync } from 'node:fs';
import path from 'node:path';
import { openApp } from '../../e2e/browser';
import { actAs, enterTeam, openMenu } from '../../e2e/steps';
import { findLongSteps, print, SLOW, slowDown, tile, timeTap, watchFor } from '../browser';

const SIZE = { extraTasks: 10_000, projects: 200, members: 500 };
const BURST = 200;
const LATENCY_MS = 60;

const ms = (time: number) => `${Math.round(time)} ms`;

/** What a user with a large team waits for when nothing is in the store yet. */
async function measureStart(latency: number) {
  const { page, service, close } = await openApp(SIZE);
  const session = await page.context().newCDPSession(page);
  await enterTeam(page);
  await session.send('Network.enable');
  const unlimited = { downloadThroughput: -1, uploadThroughput: -1 };
  await session.send('Network.emulateNetworkConditions', { offline: false, latency, ...unlimited });
  await slowDown(session, SLOW);
  console.log(`\nA team of ${SIZE.extraTasks} tasks, ${SLOW} times slower, ${latency} ms to the service`);

  const steps = async (work: () => Promise<unknown>) => findLongSteps(page, work);
  await page.reload({ waitUntil: 'commit' });
  // Apart from the time: whoever watches for the first task takes some of it.
  const long = await steps(() => page.waitForTimeout(5_000));
  await page.addInitScript(watchFor, tile('Book the train to Gothenburg'));
  await page.reload({ waitUntil: 'commit' });
  let time: number = await page.evaluate(() => (window as any).painted);
  print('From the address to My Work, and long steps', long, ms(time));

  await page.waitForTimeout(5_000); // the rest of the team has come
  const openFirst = async (what: string, name: string | RegExp, shown: string) => {
    await openMenu(page);
    await page.waitForTimeout(500);
    const tap = () => page.getByRole('button', { name }).first().tap();
    const long = await steps(async () => {
      time = await timeTap(page, shown, tap);
    });
    print(`${what} for the first time, and long steps`, long, ms(time));
  };
  await openFirst('All Tasks', 'All Tasks', tile('Task '));
  await openFirst('A project', /^Project 1$/, tile('Task '));

  const mara = await actAs(service, 'demo');
  const shownTasks = page.locator(tile('Task '));
  await shownTasks.nth(3).waitFor();
  const labels = await shownTasks.evaluateAll((tiles) =>
    tiles.map((shown) => shown.getAttribute('aria-label')!),
  );
  const numbers = labels.map((label) => label.replace(/^Task (\d+).*/, 'X-$1'));
  const tasks = await Promise.all(numbers.slice(0, 10).map((number) => mara(`GET tasks/${number}`)));
  const requests = Array.from({ length: BURST }, (_, index) => ({
    method: 'put',
    url: `tasks/${tasks[index % tasks.length].id}`,
    body: { name: `Task ${index}, renamed` },
  }));
  print(`${BURST} events at once: long steps`, await steps(() => mara('POST batch', { requests })));
  await close();
}

function printBundles() {
  const folder = path.join(process.env.WEB_ROOT ?? 'dist-web', '_expo/static/js/web');
  const sizes = readdirSync(folder).map((name) => ({ name, size: statSync(path.join(folder, name)).size }));
  const total = sizes.reduce((sum, { size }) => sum + size, 0);
  const largest = Math.max(...sizes.map(({ size }) => size));
  console.log('\nWhat a browser loads');
  print('Scripts: the largest, and all', `${largest >> 10} KB`, `${total >> 10} KB`);
}

export async function measure() {
  await measureStart(0);
  await measureStart(LATENCY_MS);
  printBundles();
}
