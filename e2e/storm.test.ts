import { after, before, test } from 'node:test';
import { openApp } from './browser';
import { weatherStorm } from './storm';

let app: Awaited<ReturnType<typeof openApp>>;
before(async () => {
  app = await openApp({ viewport: { width: 390, height: 1600 } });
});
after(() => app?.close());

test('after sixty cuts of the network both members see what the service holds, each change once', async (t) => {
  const seed = Number(process.env.SEED ?? Math.floor(Math.random() * 1e9));
  t.diagnostic(`SEED=${seed}`);
  t.diagnostic(`in step after ${Math.round(await weatherStorm(app, seed))} ms`);
});
