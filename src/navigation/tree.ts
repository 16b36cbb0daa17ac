import type { Cell } from '@/core/utils/cell';
import type { Move, Options, Props } from './types';

/** What is leaving is still drawn, but can no longer be named or gone back to. */
type Phase = 'coming' | 'here' | 'leaving';

export type Layer = {
  /** Stays its own when a newer component takes over the id while this one is still leaving. */
  key: number;
  id: string;
  phase: Phase;
  /** The animation with which it comes or goes; none when it does so at once. */
  move?: Move;
};

export type Shown = Layer & {
  name: string;
  /** when it was asked for, in milliseconds */
  since: number;
  props: Cell<Props>;
  options: Cell<Options>;
};
export type Stack = Layer & { options: Cell<Options>; screens: readonly Shown[] };
export type SideMenu = { id?: string; panel: Shown; options: Cell<Options> };

export type Tree = {
  root?: Stack;
  sideMenu?: SideMenu;
  menuOpen: boolean;
  modals: readonly Stack[];
  overlays: readonly Shown[];
};

export const isPresent = (layer: Layer) => layer.phase !== 'leaving';

export const getTop = <T extends Layer>(layers: readonly T[]) => layers.findLast(isPresent);

/** The stacks that can be named, the newest modal first and the root's last. */
export function getStacks({ root, modals }: Tree): Stack[] {
  return [...(root ? [root] : []), ...modals].filter(isPresent).reverse();
}

/** The top screen of the top modal or of the root, every overlay, and the side menu's panel while it is open. */
export function getOnTop(tree: Tree): Shown[] {
  const screen = getTop(getStacks(tree)[0]?.screens ?? []);
  const panel = tree.menuOpen ? tree.sideMenu?.panel : undefined;
  return [screen, ...tree.overlays, panel].filter((shown) => shown !== undefined);
}

/** Whether nothing covers that component: neither another screen nor the open side menu. */
export function isInSight(tree: Tree, id: string): boolean {
  const isBesideMenu = tree.menuOpen && !!tree.root?.screens.some((screen) => screen.id === id);
  return !isBesideMenu && getOnTop(tree).some((shown) => shown.id === id);
}

export function findShown(tree: Tree, id: string): Shown | undefined {
  const screens = getStacks(tree).flatMap((stack) => [...stack.screens].reverse());
  const panel = tree.sideMenu ? [tree.sideMenu.panel] : [];
  return [...tree.overlays, ...screens, ...panel].find((shown) => shown.id === id && isPresent(shown));
}

/** `id` names the stack or any screen in it. */
export function findStack(tree: Tree, id: string): Stack | undefined {
  return getStacks(tree).find(
    (stack) => stack.id === id || stack.screens.some((screen) => screen.id === id && isPresent(screen)),
  );
}

export function replaceStack(tree: Tree, stack: Stack): Tree {
  const replace = (other: Stack) => (other.key === stack.key ? stack : other);
  return { ...tree, root: tree.root && replace(tree.root), modals: tree.modals.map(replace) };
}

/** The tree after a move: what it brought is here, what it took away is gone. */
export function settleLayers(tree: Tree, came: readonly number[], gone: readonly number[]): Tree {
  const settle = <T extends Layer>(layers: readonly T[]): T[] =>
    layers
      .filter((layer) => !gone.includes(layer.key))
      .map((layer) =>
        layer.phase === 'coming' && came.includes(layer.key)
          ? { ...layer, phase: 'here', move: undefined }
          : layer,
      );
  const settleStack = (stack: Stack): Stack => ({ ...stack, screens: settle(stack.screens) });
  return { ...tree, root: tree.root && settleStack(tree.root), modals: settle(tree.modals).map(settleStack) };
}
