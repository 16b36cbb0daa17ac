// What `npm start`, `npm test` and `npm run bench` need before anything else. Plain JavaScript, since it has
// to run before the first install.
import { execFileSync, spawn, spawnSync } from 'node:child_process';
import { existsSync, readdirSync, readFileSync, statSync } from 'node:fs';
import path from 'node:path';
import { fileURLToPath } from 'node:url';

export const root = path.dirname(path.dirname(fileURLToPath(import.meta.url)));

const quietExpo = { EXPO_NO_TELEMETRY: '1', EXPO_OFFLINE: '1' };
export const env = { ...quietExpo, ...process.env };

/** An installed package's program. Node runs it itself: Windows starts no `npx`, and its shell would keep signals back. */
function findProgram(name) {
  const folder = path.join(root, 'node_modules', name);
  const { bin } = JSON.parse(readFileSync(path.join(folder, 'package.json'), 'utf8'));
  return path.join(folder, typeof bin === 'string' ? bin : (bin[name] ?? Object.values(bin)[0]));
}

/** Runs the program of a package. */
export function run(name, args, options = {}) {
  return spawn(process.execPath, [findProgram(name), ...args], {
    cwd: root,
    env,
    stdio: 'inherit',
    ...options,
  });
}

/** What builds the app. */
export const exportBundles = (folder, ...platforms) => [
  'expo',
  'export',
  '--output-dir',
  folder,
  ...platforms.flatMap((platform) => ['--platform', platform]),
];

/** Installs the packages when they are missing or older than package-lock.json, or than a patch of theirs. */
export function installPackages() {
  const lock = (file) => JSON.parse(readFileSync(path.join(root, file), 'utf8')).packages;
  const installed = path.join(root, 'node_modules/.package-lock.json');
  if (existsSync(installed)) {
    const [wanted, present] = [lock('package-lock.json'), lock('node_modules/.package-lock.json')];
    const missing = Object.keys(wanted).some(
      (name) => name && !wanted[name].optional && wanted[name].version !== present[name]?.version,
    );
    const changed = (file) =>
      statSync(path.join(root, 'patches', file)).mtimeMs > statSync(installed).mtimeMs;
    if (!missing && !readdirSync(path.join(root, 'patches')).some(changed)) return;
  }
  console.log('Installing packages …');
  const shell = process.platform === 'win32';
  execFileSync('npm', ['ci', '--no-audit', '--no-fund'], { cwd: root, stdio: 'inherit', shell });
}

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

function findOnPath() {
  for (const folder of (process.env.PATH ?? '').split(path.delimiter)) {
    const found = names.map((name) => path.join(folder, name)).find(existsSync);
    if (found) return found;
  }
}

/** A Chromium for the browser tests: CHROMIUM_PATH, else one on PATH, else one installed now. */
export async function findChromium() {
  const found = process.env.CHROMIUM_PATH || findOnPath();
  if (found) return found;
  console.log('Installing a Chromium …');
  const quiet = { stdio: 'ignore', env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } };
  if (process.getuid?.() === 0 && spawnSync('apt-get', ['--version'], quiet).status === 0) {
    spawnSync('apt-get', ['update'], quiet);
    spawnSync('apt-get', ['install', '-y', 'chromium', 'fonts-noto-color-emoji'], quiet);
    const installed = findOnPath();
    if (installed) return installed;
  }
  execFileSync(process.execPath, [findProgram('playwright-core'), 'install', 'chromium'], {
    cwd: root,
    stdio: 'inherit',
  });
  const { chromium } = await import('playwright-core');
  return chromium.executablePath();
}
