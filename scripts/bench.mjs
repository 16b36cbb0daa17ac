// Prints figures. They are those of the app as it stands: it is built first, unless WEB_ROOT names a build.
import { execFileSync } from 'node:child_process';
import { env, exportBundles, findChromium, installPackages, root, run } from './setup.mjs';

installPackages();
if (!process.env.WEB_ROOT) {
  console.log('Building the app …');
  const [command, ...args] = exportBundles('dist-web', 'web');
  execFileSync(command, args, { cwd: root, env, stdio: ['ignore', 'ignore', 'inherit'] });
}
const chromium = await findChromium();
run('npx', ['tsx', 'bench/index.ts', ...process.argv.slice(2)], {
  env: { ...env, CHROMIUM_PATH: chromium },
}).on('exit', (code) => process.exit(code ?? 1));
