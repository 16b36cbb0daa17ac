// How native modules stand before the app: each function answers as the tables of `react_native.ts` and `expo.ts` say,
// and what no table knows ends the test with a sentence that names it.

/** What a module has. What it says to be `undefined` is absent on phones too, and the app gets along without. */
export type Module = Record<string, unknown>;
/** By name; null: absent on phones too. */
export type Modules = Record<string, Module | null>;

type Listener = (...values: unknown[]) => void;

/** What of Expo tells the app something. React Native's modules tell all through one place, but also ask for listeners. */
export class Emitter {
  private listeners = new Map<string, Set<Listener>>();

  addListener(event: string, listener?: Listener) {
    const all = this.listeners.get(event) ?? new Set();
    this.listeners.set(event, all);
    if (listener) all.add(listener);
    return { remove: () => void (listener && all.delete(listener)) };
  }
  removeListener(event: string, listener: Listener) {
    this.listeners.get(event)?.delete(listener);
  }
  removeListeners() {}
  removeAllListeners(event: string) {
    this.listeners.delete(event);
  }
  listenerCount(event: string) {
    return this.listeners.get(event)?.size ?? 0;
  }
  emit(event: string, ...values: unknown[]) {
    for (const listener of [...(this.listeners.get(event) ?? [])]) listener(...values);
  }
  release() {}
}

export const splitNames = (names: string) => names.trim().split(/\s+/);

/** Functions that only tell the phone something. */
export const silent = (names: string): Module =>
  Object.fromEntries(splitNames(names).map((name) => [name, () => undefined]));

export const absent = (names: string): Modules =>
  Object.fromEntries(splitNames(names).map((name) => [name, null]));

// JavaScript itself and its tools look for these on any object.
const ASKED_OF_ALL =
  /^(then|toJSON|\$\$typeof|constructor|prototype|__expo_module_name__|startObserving|stopObserving|ViewPrototypes)$/;

interface Boundary {
  /** gives the app a copy of its own, as the system does */
  handOver: (value: unknown) => unknown;
  miss: (what: string) => never;
}

export function createModules(modules: Modules, { handOver, miss }: Boundary) {
  const cross = (value: unknown) => (value instanceof Promise ? value.then(handOver) : handOver(value));
  const wrapArgument = (value: unknown) =>
    typeof value === 'function' ? (...answers: unknown[]) => value(...answers.map(handOver)) : value;
  const wrap = (value: unknown) => {
    if (typeof value !== 'function') return handOver(value);
    if (/^class /.test(String(value))) return value;
    return (...args: unknown[]) => cross(value(...args.map(wrapArgument)));
  };

  const ready = new Map<string, object>();
  return (name: unknown): unknown => {
    if (typeof name !== 'string' || ASKED_OF_ALL.test(name)) return undefined;
    if (!(name in modules)) miss(`the native module "${name}"`);
    const module = modules[name];
    if (!module) return undefined;
    const known = ready.get(name);
    if (known) return known;
    const members = Object.fromEntries(Object.entries(module).map(([key, value]) => [key, wrap(value)]));
    const created = new Proxy(Object.assign(new Emitter(), members), {
      get(target, key) {
        if (key in target) return Reflect.get(target, key);
        if (typeof key === 'symbol' || ASKED_OF_ALL.test(key)) return undefined;
        if (key === 'getConstants') return () => ({});
        return miss(`"${key}" of the native module "${name}"`);
      },
    });
    ready.set(name, created);
    return created;
  };
}
