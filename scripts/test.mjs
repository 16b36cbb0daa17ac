// Everything that must hold before a change lands. `npm test -- unit e2e` runs only the named steps.
import { readdirSync } from 'node:fs';
import path from 'node:path';
import { env, exportBundles, findChromium, installPackages, root, run } from './setup.mjs';

installPackages();

// By their names: Node finds them by a pattern only from version 21 on.
const browserTests = readdirSync(path.join(root, 'e2e'))
  .filter((name) => name.endsWith('.test.ts'))
  .map((name) => `e2e/${name}`);

const steps = {
  format: ['npx', 'prettier', '--check', '--log-level', 'warn', '.'],
  types: ['npx', 'tsc', '--noEmit'],
  lint: ['npx', 'eslint', '.', '--max-warnings', '0'],
  unit: ['npx', 'jest'],
  web: exportBundles('dist-web', 'web'),
  phones: exportBundles('dist-phones', 'android', 'ios'),
  e2e: ['npx', 'tsx', '--test', '--test-concurrency=4', ...browserTests],
};
// Steps of one row run side by side; together they keep the cores busy without starving each other.
const rows = [['format', 'types', 'lint'], ['unit'], ['web'], ['e2e', 'phones']];

function runStep(name, chromium) {
  const [command, ...args] = steps[name];
  const start = Date.now();
  const output = [];
  return new Promise((resolve) => {
    const child = run(command, args, {
      stdio: ['ignore', 'pipe', 'pipe'],
      env: { ...env, CI: '1', CHROMIUM_PATH: chromium },
    });
    child.stdout.on('data', (part) => output.push(part));
    child.stderr.on('data', (part) => output.push(part));
    child.on('exit', (code) => {
      console.log(
        `${code === 0 ? 'ok    ' : 'FAILED'}  ${name}  ${Math.round((Date.now() - start) / 1000)} s`,
      );
      if (code !== 0) console.log(Buffer.concat(output).toString());
      resolve(code === 0);
    });
  });
}

const wanted = process.argv.slice(2);
const unknown = wanted.filter((name) => !steps[name]);
if (unknown.length > 0) {
  console.error(`No such step: ${unknown.join(', ')}. There are: ${Object.keys(steps).join(', ')}`);
  process.exit(2);
}
const isWanted = (name) => wanted.length === 0 || wanted.includes(name);
const chromium = isWanted('e2e') ? await findChromium() : '';

let passed = true;
for (const row of rows) {
  const results = await Promise.all(row.filter(isWanted).map((name) => runStep(name, chromium)));
  passed = passed && results.every(Boolean);
}
process.exit(passed ? 0 : 1);
