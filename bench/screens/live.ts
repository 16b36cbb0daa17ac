import { openApp } from '../../e2e/browser';
import { weatherStorm } from '../../e2e/storm';
import { print } from '../browser';

export async function measure() {
  const app = await openApp({ viewport: { width: 390, height: 1600 } });
  console.log('\nTwo members on one board, and sixty cuts of the network');
  print('From the last change until both boards are right', `${Math.round(await weatherStorm(app, 1))} ms`);
  await app.close();
}
