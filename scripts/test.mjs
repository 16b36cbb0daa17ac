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
// Steps of one row run side by side; together they keep the cores busy without starving each other. The browser
// tests have the machine to themselves: they wait for a page only so long.
const rows = [['format', 'types', 'lint'], ['unit'], ['web', 'phones'], ['e2e']];

function runCommand([command, ...args], chromium) {
  const output = [];
  return new Promise((resolve) => {
    const child = run(command, args, {
      stdio: ['ignore', 'pipe', 'pipe'],
      env: { ...env, CI: '1', CHROMIUM_PATH: chromium },
    });
    child.stdout.on('data', (part) => output.push(part));
    child.stderr.on('data', (part) => output.push(part));
    child.on('exit', (code) => resolve({ passed: code === 0, output: Buffer.concat(output).toString() }));
  });
}

/** What the failed tests say, without the rest of a long report. */
const getFailures = (report) => report.split(/^# Subtest: .*\n/m).filter((part) => part.startsWith('not ok'));

/** A browser that stumbles once is no fault of the app, but whoever reads the report should know of it. */
async function tryAgain(failures, chromium) {
  const files = new Set(failures.flatMap((failure) => /e2e\/\w+\.test\.ts/.exec(failure) ?? []));
  if (files.size === 0 || files.size > 3) return false;
  console.log(`Trying again after failures:\n${failures.join('')}`);
  const { passed, output } = await runCommand(['npx', 'tsx', '--test', ...files], chromium);
  if (!passed) console.log(getFailures(output).join('') || output);
  return passed;
}

async function runStep(name, chromium) {
  const start = Date.now();
  let { passed, output } = await runCommand(steps[name], chromium);
  const failures = name === 'e2e' && !passed ? getFailures(output) : [];
  if (failures.length) passed = await tryAgain(failures, chromium);
  console.log(`${passed ? 'ok    ' : 'FAILED'}  ${name}  ${Math.round((Date.now() - start) / 1000)} s`);
  if (!passed) console.log(failures.join('') || output);
  return passed;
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
