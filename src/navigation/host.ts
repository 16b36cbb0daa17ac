import { Platform } from 'react-native';
import type { ComponentType } from 'react';
import { createCell, type Cell } from '@/core/utils/cell';
import { createMoves } from './moves';
import { mergeOptions } from './options';
import {
  findShown,
  findStack,
  getOnTop,
  getStacks,
  getTop,
  isPresent,
  replaceStack,
  settleLayers,
  type Layer,
  type Shown,
  type SideMenu,
  type Stack,
  type Tree,
} from './tree';
import type {
  ComponentLayout,
  Move,
  NavigationEvents,
  NavigationHost,
  Options,
  Props,
  StackLayout,
} from './types';

// The longest that a call waits for its animation; on phones the view usually reports the end sooner.
const MOVE_LIMIT_MS = Platform.OS === 'web' ? 250 : 700;
const SIDE_MENU_LIMIT_MS = 320;
/** Nobody opens the same screen again so soon after it has come. */
const TWICE_MS = 1000;

/** What the views need beside the public interface. */
export type ViewHost = NavigationHost & {
  tree: Cell<Tree>;
  defaultOptions: Cell<Options>;
  /** False lets everything come and go at once: for tests, and for people who want less motion. */
  motion: Cell<boolean>;
  getComponent(name: string): ComponentType<any> | undefined;
  emit<E extends keyof NavigationEvents>(event: E, data: NavigationEvents[E]): void;
  /** The view of that screen, modal or panel has come to rest. */
  cameToRest(key: number): void;
  /** A gesture of the phone took that screen away. */
  swipedAway(key: number): void;
  setMenuOpen(open: boolean): void;
  /** One step back; false when there is none left and the app is to be left. */
  goBack(): boolean;
  /** How many steps back there are. */
  countStepsBack(): number;
  hasBackHandler(componentId: string): boolean;
};

type Registration = { wrapped: () => ComponentType<any>; bare?: () => { options?: Options } };
type Change = { came?: Layer[]; gone?: Layer[]; dismissed?: Stack[]; waitMs?: number; restKey?: number };

export function createHost(): ViewHost {
  const tree = createCell<Tree>({ menuOpen: false, modals: [], overlays: [] });
  const defaultOptions = createCell<Options>({});
  const motion = createCell(true);
  const registrations = new Map<string, Registration>();
  const components = new Map<string, ComponentType<any>>();
  const listeners = new Map<keyof NavigationEvents, Set<(data: any) => void>>();
  const backHandlers = new Map<string, (() => boolean)[]>();
  const finishers = new Map<number, () => void>();
  /** Those whose `didAppear` was sent and whose `didDisappear` was not. */
  const appeared = new Map<number, Shown>();
  const beginMove = createMoves();
  let lastKey = 0;

  function emit<E extends keyof NavigationEvents>(event: E, data: NavigationEvents[E]) {
    for (const listener of [...(listeners.get(event) ?? [])]) {
      try {
        listener(data);
      } catch (error) {
        // One listener's fault must neither silence the others nor keep the moves behind it from settling.
        setTimeout(() => {
          throw error;
        }, 0);
      }
    }
  }

  /** `onTop` is what the move brought to the top; what a later move has covered or brought back sends nothing. */
  function reportAppearance(onTop: readonly Shown[]) {
    const isIn = (list: readonly Shown[], shown: Shown) => list.some(({ key }) => key === shown.key);
    const now = getOnTop(tree.get());
    const leaving = [...appeared.values()].filter((shown) => !isIn(onTop, shown) && !isIn(now, shown));
    const coming = onTop.filter((shown) => !appeared.has(shown.key) && isIn(now, shown));
    for (const shown of leaving) appeared.delete(shown.key);
    for (const shown of coming) appeared.set(shown.key, shown);
    for (const { id, name } of leaving) emit('didDisappear', { componentId: id, componentName: name });
    for (const { id, name } of coming) emit('didAppear', { componentId: id, componentName: name });
  }

  /** Changes the tree at once; the promise settles when the change has been seen and reported. */
  function change(next: Tree, { came = [], gone = [], dismissed = [], waitMs = 0, restKey }: Change = {}) {
    tree.set(next);
    const onTop = getOnTop(next);
    return new Promise<void>((resolve) => {
      const finish = beginMove(motion.get() ? waitMs : 0, () => {
        if (restKey !== undefined && finishers.get(restKey) === finish) finishers.delete(restKey);
        const keysOf = (layers: Layer[]) => layers.map(({ key }) => key);
        if (came.length + gone.length > 0) tree.set(settleLayers(tree.get(), keysOf(came), keysOf(gone)));
        reportAppearance(onTop);
        for (const { id } of dismissed) emit('modalDismissed', { componentId: id });
        resolve();
      });
      if (restKey !== undefined) finishers.set(restKey, finish);
    });
  }

  function create({ component }: ComponentLayout, stackOptions?: Options): Shown {
    const { name, passProps = {}, options } = component;
    const registration = registrations.get(name);
    if (!registration) throw new Error(`No component is registered as "${name}"`);
    const key = ++lastKey;
    const ownOptions = mergeOptions(registration.bare?.().options, stackOptions, options);
    return {
      key,
      id: component.id ?? `${name}/${key}`,
      name,
      phase: 'here',
      since: Date.now(),
      props: createCell<Props>(passProps),
      options: createCell(ownOptions),
    };
  }

  function createStack({ stack }: StackLayout): Stack {
    const key = ++lastKey;
    return {
      key,
      id: stack.id ?? `stack/${key}`,
      phase: 'here',
      options: createCell(stack.options ?? {}),
      screens: stack.children.map((child) => create(child, stack.options)),
    };
  }

  /** Whether the layouts are what has just come: while a slow screen is built, a second tap reaches what lies below. */
  const hasJustCome = (screens: readonly Shown[], layouts: readonly ComponentLayout[]) =>
    screens.length === layouts.length &&
    layouts.every(({ component: { id, name, passProps = {} } }, index) => {
      const shown = screens[index]!;
      const props = shown.props.get();
      const isSame = shown.name === name && (!id || shown.id === id) && Date.now() - shown.since < TWICE_MS;
      return isSame && Object.keys({ ...props, ...passProps }).every((key) => props[key] === passProps[key]);
    });

  const getOptions = (shown: Shown) => mergeOptions(defaultOptions.get(), shown.options.get());

  function getMove(move: Move, shown: Shown | undefined): Move | undefined {
    const isEnabled = !shown || getOptions(shown).animations?.[move]?.enabled !== false;
    return motion.get() && isEnabled ? move : undefined;
  }

  const coming = <T extends Layer>(layer: T, move?: Move): T => ({ ...layer, phase: 'coming', move });
  const leaving = <T extends Layer>(layer: T, move?: Move): T => ({ ...layer, phase: 'leaving', move });
  const limitOf = (move: Move | undefined) => (move ? MOVE_LIMIT_MS : 0);

  function getStack(id: string): Stack {
    const stack = findStack(tree.get(), id);
    if (!stack) throw new Error(`No stack holds "${id}"`);
    return stack;
  }

  function setMenuOpen(open: boolean) {
    const { sideMenu, menuOpen } = tree.get();
    if (!sideMenu || open === menuOpen) return;
    void change(
      { ...tree.get(), menuOpen: open },
      { waitMs: SIDE_MENU_LIMIT_MS, restKey: sideMenu.panel.key },
    );
  }

  function applyMenuOption(options: Options | undefined) {
    const visible = options?.sideMenu?.left?.visible;
    if (visible !== undefined) setMenuOpen(visible);
  }

  /** Takes away the screens above the given one, the top one with its animation. */
  async function popTo(stack: Stack, target: Shown, move: Move | undefined) {
    const from = stack.screens.indexOf(target) + 1;
    const gone = stack.screens.slice(from).filter(isPresent);
    const top = gone.at(-1);
    const screens = stack.screens.map((screen) =>
      gone.includes(screen) ? leaving(screen, screen === top ? move : undefined) : screen,
    );
    const next = replaceStack(tree.get(), { ...stack, screens });
    await change(next, { gone, waitMs: limitOf(move), restKey: target.key });
  }

  async function popTop(stack: Stack): Promise<string> {
    const [top, below] = stack.screens.filter(isPresent).reverse();
    if (!top || !below) throw new Error(`"${stack.id}" is on its last screen`);
    await popTo(stack, below, getMove('pop', top));
    return top.id;
  }

  async function dismiss(modal: Stack, animated = true): Promise<string> {
    const before = tree.get();
    const isOnTop = getStacks(before)[0]?.key === modal.key;
    const move = animated && isOnTop ? getMove('dismissModal', getTop(modal.screens)) : undefined;
    const modals = before.modals.map((other) => (other.key === modal.key ? leaving(other, move) : other));
    const next = { ...before, modals };
    const waiting = { waitMs: limitOf(move), restKey: getStacks(next)[0]?.key };
    await change(next, { gone: [modal], dismissed: [modal], ...waiting });
    return modal.id;
  }

  function askBackHandlers(shown: Shown | undefined): boolean {
    const handlers = shown ? (backHandlers.get(shown.id) ?? []) : [];
    return [...handlers].reverse().some((handler) => handler());
  }

  const canBeClosed = (overlay: Shown) =>
    isPresent(overlay) && Boolean(getOptions(overlay).overlay?.interceptTouchOutside);

  return {
    tree,
    defaultOptions,
    motion,
    emit,
    setMenuOpen,

    register(name, wrapped, bare) {
      registrations.set(name, { wrapped, bare });
      components.delete(name);
    },

    getComponent(name) {
      const known = components.get(name);
      if (known) return known;
      const component = registrations.get(name)?.wrapped();
      if (component) components.set(name, component);
      return component;
    },

    setDefaultOptions: defaultOptions.set,

    async setRoot({ root }) {
      const layout = 'sideMenu' in root ? root.sideMenu : undefined;
      const sideMenu: SideMenu | undefined = layout && {
        id: layout.id,
        panel: create(layout.left),
        options: createCell(layout.options ?? {}),
      };
      const stack = createStack('sideMenu' in root ? root.sideMenu.center : root);
      const { modals, overlays } = tree.get();
      const dismissed = modals.filter(isPresent).reverse();
      await change({ root: stack, sideMenu, menuOpen: false, modals: [], overlays }, { dismissed });
    },

    async setStackRoot(id, layout) {
      const stack = getStack(id);
      const screen = create(layout, stack.options.get());
      const move = getMove('setStackRoot', screen);
      const gone = stack.screens.filter(isPresent);
      const stay = stack.screens.map((other) => (gone.includes(other) ? leaving(other) : other));
      const next = replaceStack(tree.get(), { ...stack, screens: [...stay, coming(screen, move)] });
      const done = change(next, { came: [screen], gone, waitMs: limitOf(move), restKey: screen.key });
      applyMenuOption(screen.options.get());
      await done;
      return screen.id;
    },

    async push(id, layout) {
      const stack = getStack(id);
      const last = getTop(stack.screens);
      if (last && hasJustCome([last], [layout])) {
        await change(tree.get()); // settles after the first call
        return last.id;
      }
      const screen = create(layout, stack.options.get());
      const move = getMove('push', screen);
      const next = replaceStack(tree.get(), { ...stack, screens: [...stack.screens, coming(screen, move)] });
      const done = change(next, { came: [screen], waitMs: limitOf(move), restKey: screen.key });
      applyMenuOption(screen.options.get());
      await done;
      return screen.id;
    },

    pop: async (id) => popTop(getStack(id)),

    async popToRoot(id) {
      const stack = getStack(id);
      const [first] = stack.screens.filter(isPresent);
      const top = getTop(stack.screens);
      if (first && top && first !== top) await popTo(stack, first, getMove('pop', top));
    },

    async showModal(layout) {
      const last = getTop(tree.get().modals);
      const layouts = 'stack' in layout ? layout.stack.children : [layout];
      if (last && hasJustCome(last.screens, layouts)) {
        await change(tree.get());
        return last.id;
      }
      const modal = createStack(
        'stack' in layout ? layout : { stack: { id: layout.component.id, children: [layout] } },
      );
      const top = getTop(modal.screens);
      const move = getMove('showModal', top);
      const before = tree.get();
      const next = { ...before, modals: [...before.modals, coming(modal, move)] };
      const done = change(next, { came: [modal], waitMs: limitOf(move), restKey: modal.key });
      applyMenuOption(top?.options.get());
      await done;
      return modal.id;
    },

    async dismissModal(id, animated) {
      const stack = getStack(id);
      if (stack === tree.get().root) throw new Error(`"${id}" is in no modal`);
      return dismiss(stack, animated);
    },

    getModals: () =>
      tree
        .get()
        .modals.filter(isPresent)
        .map(({ id, screens }) => ({ id, name: screens[0]?.name })),

    async showOverlay(layout) {
      const overlay = create(layout);
      const before = tree.get();
      const done = change({ ...before, overlays: [...before.overlays, overlay] });
      applyMenuOption(overlay.options.get());
      await done;
      return overlay.id;
    },

    leaveOverlay(id) {
      const overlays = tree.get().overlays.map((shown) => (shown.id === id ? leaving(shown) : shown));
      tree.set({ ...tree.get(), overlays });
    },

    async dismissOverlay(id) {
      const { overlays } = tree.get();
      const overlay = overlays.findLast((shown) => shown.id === id);
      if (!overlay) throw new Error(`No overlay is shown as "${id}"`);
      await change({ ...tree.get(), overlays: overlays.filter((shown) => shown !== overlay) });
    },

    dismissAllOverlays: () => change({ ...tree.get(), overlays: [] }),

    closeSheets() {
      for (const overlay of tree.get().overlays.filter(canBeClosed).reverse()) askBackHandlers(overlay);
    },

    mergeOptions(id, options) {
      const { sideMenu } = tree.get();
      const stack = getStacks(tree.get()).find((other) => other.id === id);
      const shown = findShown(tree.get(), id);
      const merged = [
        ...(shown ? [shown] : stack ? [stack, ...stack.screens] : []),
        ...(sideMenu?.id === id ? [sideMenu] : []),
      ];
      for (const target of merged) target.options.set(mergeOptions(target.options.get(), options));
      if (merged.length > 0) applyMenuOption(options);
    },

    async updateProps(id, props) {
      const shown = findShown(tree.get(), id);
      if (!shown) throw new Error(`"${id}" is not shown`);
      const former = shown.props.get();
      const isNew = Object.entries(props).some(([name, value]) => former[name] !== value);
      if (isNew) shown.props.set({ ...former, ...props });
      await change(tree.get());
    },

    isShown: (id) => getOnTop(tree.get()).some((shown) => shown.id === id),

    on(event, listener) {
      const others = listeners.get(event) ?? new Set();
      listeners.set(event, others.add(listener));
      return () => others.delete(listener);
    },

    onBack(componentId, handler) {
      backHandlers.set(componentId, [...(backHandlers.get(componentId) ?? []), handler]);
      // The views and the browser's history look at the tree, and a handler is one more step back.
      tree.set({ ...tree.get() });
      return () => {
        const others = (backHandlers.get(componentId) ?? []).filter((other) => other !== handler);
        if (others.length > 0) backHandlers.set(componentId, others);
        else backHandlers.delete(componentId);
        tree.set({ ...tree.get() });
      };
    },

    hasBackHandler: (componentId) => backHandlers.has(componentId),

    cameToRest: (key) => finishers.get(key)?.(),

    swipedAway(key) {
      const stack = getStacks(tree.get()).find(({ screens }) =>
        screens.some((screen) => screen.key === key && isPresent(screen)),
      );
      if (!stack) return;
      const present = stack.screens.filter(isPresent);
      const below = present[present.findIndex((screen) => screen.key === key) - 1];
      if (below) void popTo(stack, below, undefined);
    },

    goBack() {
      const { overlays, sideMenu, menuOpen, modals } = tree.get();
      const overlay = overlays.findLast(canBeClosed);
      if (overlay) {
        askBackHandlers(overlay);
        return true;
      }
      const [stack] = getStacks(tree.get());
      const isModal = modals.some((modal) => modal === stack);
      // A modal covers the open menu as well, so it is closed first.
      if (menuOpen && !isModal) {
        if (!askBackHandlers(sideMenu?.panel)) setMenuOpen(false);
        return true;
      }
      if (!stack) return false;
      if (askBackHandlers(getTop(stack.screens))) return true;
      if (stack.screens.filter(isPresent).length > 1) void popTop(stack);
      else if (isModal) void dismiss(stack);
      else return false;
      return true;
    },

    countStepsBack() {
      const { overlays, menuOpen } = tree.get();
      const stacks = getStacks(tree.get());
      const screens = stacks.flatMap((stack) => stack.screens.filter(isPresent));
      const top = getTop(stacks[0]?.screens ?? []);
      return (
        overlays.filter(canBeClosed).length +
        (menuOpen ? 1 : 0) +
        (top && backHandlers.has(top.id) ? 1 : 0) +
        // The root's first screen can't be gone back from.
        Math.max(0, screens.length - 1)
      );
    },
  };
}

export const host = createHost();
