import { installPackages, run } from './setup.mjs';

installPackages();
run('npx', ['tsx', 'bench/index.ts', ...process.argv.slice(2)]).on('exit', (code) => process.exit(code ?? 1));
