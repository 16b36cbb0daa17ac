// Prints figures. They are those of the app as it stands: it is built first, unless WEB_ROOT names a build.
import { once } from 'node:events';
import { env, exportBundles, findChromium, installPackages, run } from './setup.mjs';

installPackages();
if (!process.env.WEB_ROOT) {
  console.log('Building the app …');
  const [name, ...args] = exportBundles('dist-web', 'web');
  const [code] = await once(run(name, args, { stdio: ['ignore', 'ignore', 'inherit'] }), 'exit');
  if (code !== 0) process.exit(1);
}
const chromium = await findChromium();
run('tsx', ['bench/index.ts', ...process.argv.slice(2)], {
  env: { ...env, CHROMIUM_PATH: chromium },
}).on('exit', (code) => process.exit(code ?? 1));
