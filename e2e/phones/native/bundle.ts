import { existsSync, readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import vm from 'node:vm';

export type System = 'ios' | 'android';

/** The app as `npm test -- phones` builds it. */
export function findBundle(system: System): string {
  const folder = path.join(process.env.PHONES_ROOT ?? 'dist-phones', '_expo/static/js', system);
  const name = existsSync(folder) && readdirSync(folder).find((file) => file.endsWith('.js'));
  if (!name) throw new Error('There is no readable bundle for phones: run "npm test -- phones" first');
  return path.join(folder, name);
}

/**
 * Phones run animations on a second script thread, which isn't here. What would run there runs at once instead, by the
 * way that the libraries themselves take in browsers.
 */
function leaveOutSecondThread(code: string): string {
  const change = (from: string, to: string) => {
    if (!code.includes(from))
      throw new Error(
        `The bundle lacks "${from}": see how its library does it now, and change e2e/phones/native/bundle.ts`,
      );
    code = code.replace(from, () => to);
  };
  const begin = (head: string, body: string) => change(`function ${head} {`, `function ${head} { ${body}`);
  change('var SHOULD_BE_USE_WEB = IS_JEST || IS_WEB || IS_WINDOWS;', 'var SHOULD_BE_USE_WEB = true;');
  change('getSettledUpdates() {', 'getSettledUpdates() { return [];');
  begin('scheduleOnUI(worklet, ...args)', 'return void setTimeout(() => worklet(...args));');
  begin('runOnUI(worklet)', 'return (...args) => void setTimeout(() => worklet(...args));');
  begin('runOnUISync(worklet, ...args)', 'return worklet(...args);');
  begin('runOnUIAsync(worklet, ...args)', 'return Promise.resolve().then(() => worklet(...args));');
  begin('executeOnUIRuntimeSync(worklet)', 'return (...args) => worklet(...args);');
  begin('installRNBindingsOnUIRuntime()', 'return;');
  // In browsers these have no events of native views, and don't scroll. Some views are given themselves, not by their tags.
  change(
    'registerForEvents(_viewTag, _fallbackEventName) {',
    'registerForEvents(view) { hearView(view.__nativeTag ?? view, this);',
  );
  change(
    'unregisterFromEvents(_viewTag) {',
    'unregisterFromEvents(view) { leaveView(view.__nativeTag ?? view, this);',
  );
  begin('scrollToDefault()', 'const [ref, x, y] = arguments; return ref.current?.scrollTo({ x, y });');
  return code;
}

const scripts = new Map<System, vm.Script>();

/** Read once, however often the app is started. */
export function readBundle(system: System): vm.Script {
  const known = scripts.get(system);
  if (known) return known;
  const code = leaveOutSecondThread(readFileSync(findBundle(system), 'utf8'));
  const script = new vm.Script(code, { filename: `${system}.js` });
  scripts.set(system, script);
  return script;
}
