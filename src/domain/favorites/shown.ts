import { weakMapMemoize } from 'reselect';

interface Placed {
  order: number;
  removed?: boolean;
}

/** What the user sees, in the one order that favourites and their folders share. */
export const getShown: <Item extends Placed>(items: readonly Item[]) => readonly Item[] = weakMapMemoize(
  (items: readonly any[]) =>
    items.filter(({ removed }) => !removed).sort((a, b) => (a.order ?? 0) - (b.order ?? 0)),
);
