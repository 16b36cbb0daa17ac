// Everything that must hold before a change lands. `npm test -- unit e2e` runs only the named steps.
import { readdirSync } from 'node:fs';
import path from 'node:path';
import { env, exportBundles, findChromium, installPackages, root, run } from './setup.mjs';

installPackages();

/** By their names: Node finds them by a pattern only from version 21 on. */
const findTests = (folder) =>
  readdirSync(path.join(root, folder))
    .filter((name) => name.endsWith('.test.ts'))
    .map((name) => `${folder}/${name}`);
const nodeTest = ['tsx', '--test', '--test-concurrency=4'];

const steps = {
  format: ['prettier', '--check', '--log-level', 'warn', '.'],
  types: ['typescript', '--noEmit'],
  lint: ['eslint', '.', '--max-warnings', '0', '--concurrency', '4'],
  unit: ['jest'],
  web: exportBundles('dist-web', 'web'),
  // As text that Node can run; that phones' own script engine takes it is one of the tests.
  phones: [...exportBundles('dist-phones', 'android', 'ios'), '--no-bytecode', '--no-minify'],
  on_phones: [...nodeTest, ...findTests('e2e/phones')],
  e2e: [...nodeTest, ...findTests('e2e')],
};
// Steps of one row run side by side; together they keep the cores busy without starving each other. The browser
// tests have the machine to themselves: they wait for a page only so long.
const rows = [['format', 'types', 'lint'], ['unit'], ['web', 'phones'], ['on_phones'], ['e2e']];

function runCommand([name, ...args], settings) {
  const output = [];
  return new Promise((resolve) => {
    const child = run(name, args, {
      stdio: ['ignore', 'pipe', 'pipe'],
      env: { ...env, CI: '1', ...settings },
    });
    child.stdout.on('data', (part) => output.push(part));
    child.stderr.on('data', (part) => output.push(part));
    child.on('exit', (code) => resolve({ passed: code === 0, output: Buffer.concat(output).toString() }));
  });
}

const readNodeFailures = (report) =>
  report
    .split(/^# Subtest: .*\n/m)
    .filter((part) => part.startsWith('not ok'))
    .join('') || report;
/** What the failed tests say, without the rest of a long report. */
const readFailures = {
  unit: (report) => report.split('Summary of all failing tests')[1] ?? report,
  on_phones: readNodeFailures,
  e2e: readNodeFailures,
};

/** The tests that failed, once more and without the others; nothing when there are too many for an accident. */
function getSecondTry(name, failures) {
  const files = [...new Set(failures.match(/\b(src|e2e)\/[\w/]+\.test\.tsx?/g))];
  if (files.length === 0 || files.length > 3) return undefined;
  return name === 'unit' ? ['jest', ...files] : ['tsx', '--test', ...files];
}

async function runStep(name) {
  const settings = name === 'e2e' ? { CHROMIUM_PATH: await findChromium() } : {};
  const start = Date.now();
  let { passed, output } = await runCommand(steps[name], settings);
  const readFailure = readFailures[name] ?? ((report) => report);
  const secondTry = !passed && readFailures[name] && getSecondTry(name, readFailure(output));
  if (secondTry) {
    // A busy machine makes a test stumble now and then. Whoever reads the report should know of it all the same.
    console.log(`${name} failed, and is tried again:\n${readFailure(output)}`);
    ({ passed, output } = await runCommand(secondTry, settings));
  }
  console.log(`${passed ? 'ok    ' : 'FAILED'}  ${name}  ${Math.round((Date.now() - start) / 1000)} s`);
  if (!passed) console.log(readFailure(output));
  return passed;
}

const wanted = process.argv.slice(2);
const unknown = wanted.filter((name) => !steps[name]);
if (unknown.length > 0) {
  console.error(`No such step: ${unknown.join(', ')}. There are: ${Object.keys(steps).join(', ')}`);
  process.exit(2);
}
const isWanted = (name) => wanted.length === 0 || wanted.includes(name);

let passed = true;
for (const row of rows) {
  const results = await Promise.all(row.filter(isWanted).map(runStep));
  passed = passed && results.every(Boolean);
}
process.exit(passed ? 0 : 1);
