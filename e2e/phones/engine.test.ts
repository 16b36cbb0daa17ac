import { execFile } from 'node:child_process';
import { test } from 'node:test';
import { promisify } from 'node:util';
import { findBundle, type System } from './native/bundle';

const FOLDERS: Partial<Record<NodeJS.Platform, string>> = {
  darwin: 'osx-bin',
  linux: 'linux64-bin',
  win32: 'win64-bin',
};

/** As for a release. It comes with React Native. */
async function compile(system: System) {
  const compiler = `node_modules/hermes-compiler/hermesc/${FOLDERS[process.platform]}/hermesc`;
  const bundle = findBundle(system);
  await promisify(execFile)(compiler, ['-emit-binary', '-O', '-w', '-out', `${bundle}.hbc`, bundle]);
}

test('the script engine of phones takes the bundles', async () => {
  await Promise.all([compile('ios'), compile('android')]);
});
