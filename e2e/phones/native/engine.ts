import { readFileSync } from 'node:fs';
import vm from 'node:vm';
import missing from '../../../scripts/missing_on_phones.json';
import { clockScript } from '../../clock';
import { Emitter } from './modules';

/** Node has more than the script engine of phones. */
const takeAway = missing.map((name) => `delete ${name};`).join('\n');

const versionOf = (name: string): string =>
  JSON.parse(readFileSync(`node_modules/${name}/package.json`, 'utf8')).version;

/** It is left out (`bundle.ts`), so nothing comes of what is asked of it. */
const secondThread = new Proxy({}, { get: (_target, key) => (key === 'then' ? undefined : () => ({})) });

type Run = (...args: unknown[]) => unknown;

/** Timers that end with the app. What throws in them is noted, as on a phone. */
function createTimers(note: (error: unknown) => void) {
  const timers = new Map<number, NodeJS.Timeout>();
  let last = 0;
  const make =
    (set: typeof setTimeout | typeof setInterval, fixedMs?: number) =>
    (run: Run, ms?: number, ...args: unknown[]): number => {
      const id = ++last;
      const guarded = () => {
        if (set === setTimeout) timers.delete(id);
        try {
          run(...args);
        } catch (error) {
          note(error);
        }
      };
      timers.set(id, set(guarded, fixedMs ?? ms) as NodeJS.Timeout);
      return id;
    };
  const clear = (id: number) => {
    clearTimeout(timers.get(id));
    timers.delete(id);
  };
  const nextFrame = make(setTimeout, 16);
  return {
    later: make(setTimeout, 0),
    stopAll: () => [...timers.keys()].forEach(clear),
    globals: {
      setTimeout: make(setTimeout),
      setInterval: make(setInterval),
      setImmediate: make(setTimeout, 0),
      requestAnimationFrame: (run: Run) => nextFrame(() => run(performance.now())),
      requestIdleCallback: make(setTimeout, 5),
      clearTimeout: clear,
      clearInterval: clear,
      clearImmediate: clear,
      cancelAnimationFrame: clear,
      cancelIdleCallback: clear,
    },
  };
}

/** What orders React's work: each piece says what is to follow it. */
function createScheduler(later: (run: Run) => unknown) {
  interface Task {
    run: unknown;
  }
  const work = (task: Task) => {
    while (typeof task.run === 'function') task.run = task.run(false);
  };
  return {
    unstable_scheduleCallback(_priority: number, run: Run): Task {
      const task = { run };
      later(() => work(task));
      return task;
    },
    unstable_cancelCallback: (task: Task) => void (task.run = null),
    unstable_shouldYield: () => false,
    unstable_requestPaint() {},
    unstable_now: () => performance.now(),
    unstable_getCurrentPriorityLevel: () => 3,
    unstable_ImmediatePriority: 1,
    unstable_UserBlockingPriority: 2,
    unstable_NormalPriority: 3,
    unstable_LowPriority: 4,
    unstable_IdlePriority: 5,
  };
}

/** What the animation library has run on its own thread. */
interface ViewListener {
  listeners: Record<string, (event: { nativeEvent: unknown }) => void>;
}

interface Parts {
  /** what React draws into */
  renderer: object;
  getModule: (name: unknown) => unknown;
  note: (error: unknown) => void;
}

/** A script engine with all that React Native's native side puts into it before the app's bundle runs. */
export function createEngine({ renderer, getModule, note }: Parts) {
  const timers = createTimers(note);
  const callable: Record<string, () => any> = {};
  const modules = new Proxy({}, { get: (_target, name) => getModule(name) });
  const listeners = new Map<number, Set<ViewListener>>();
  const world: Record<string, unknown> = {
    ...timers.globals,
    console: Object.fromEntries(Object.keys(console).map((name) => [name, () => {}])),
    performance,
    queueMicrotask,
    TextEncoder,
    atob,
    btoa,
    reportError: note,
    nativePerformanceNow: () => performance.now(),
    nativeFabricUIManager: renderer,
    nativeModuleProxy: modules,
    __turboModuleProxy: getModule,
    nativeRuntimeScheduler: createScheduler(timers.later),
    HermesInternal: { getRuntimeProperties: () => ({}), hasPromise: () => true, useEngineQueue: () => true },
    RN$Bridgeless: true,
    RN$enableMicrotasksInReact: true,
    RN$registerCallableModule: (name: string, get: () => unknown) => void (callable[name] = get),
    RN$handleException(error: unknown) {
      note(error);
      return true;
    },
    expo: {
      modules,
      EventEmitter: Emitter,
      SharedObject: class extends Emitter {},
      SharedRef: class extends Emitter {},
      NativeModule: class extends Emitter {},
      uuidv4: () => crypto.randomUUID(),
      getViewConfig: () => ({ validAttributes: {}, directEventTypes: {} }),
    },
    __workletsModuleProxy: secondThread,
    __reanimatedModuleProxy: secondThread,
    _WORKLETS_VERSION_CPP: versionOf('react-native-worklets'),
    _REANIMATED_VERSION_CPP: versionOf('react-native-reanimated'),
    _getAnimationTimestamp: () => performance.now(),
    hearView: (tag: number, listener: ViewListener) =>
      void listeners.set(tag, (listeners.get(tag) ?? new Set()).add(listener)),
    leaveView: (tag: number, listener: ViewListener) => void listeners.get(tag)?.delete(listener),
  };
  world.globalThis = world.global = world.self = world;
  const context = vm.createContext(world);
  vm.runInContext(`${takeAway}\n${clockScript}`, context);
  const parse = vm.runInContext('(text) => JSON.parse(text)', context) as (text: string) => unknown;

  return {
    /** Gives the app a copy of its own, as nothing but data comes through from the native side. */
    handOver: (value: unknown) => (value && typeof value === 'object' ? parse(JSON.stringify(value)) : value),
    later: timers.later,
    nextFrame: timers.globals.requestAnimationFrame,
    run(bundle: vm.Script) {
      bundle.runInContext(context);
      const start = { rootTag: 11, initialProps: {}, fabric: true, concurrentRoot: true };
      callable.AppRegistry!().runApplication('main', start, 1);
    },
    /** By the name that views have for it: "topScroll". */
    tellListeners(tag: number, event: string, nativeEvent: unknown) {
      for (const { listeners: own } of [...(listeners.get(tag) ?? [])])
        own[event.replace('top', 'on')]?.({ nativeEvent });
    },
    emit: (event: string, data: unknown) => callable.RCTDeviceEventEmitter!().emit(event, data),
    stop: timers.stopAll,
  };
}
