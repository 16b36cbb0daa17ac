import { weakMapMemoize } from 'reselect';
import { type Entry, makeEntries, type Order, replaceEntry, toItems } from '@/domain/order';

/** What every selector gives for "nothing", so that it is the same object each time. */
export const NO_ITEMS: readonly never[] = Object.freeze([]);

interface Change<Item> {
  before?: Item;
  after?: Item;
  /** in the newer list */
  place: number;
}

const MOST_CHANGES = 50;

/** What differs between two versions of a list, or null when that is too much to follow. */
const getChanges = weakMapMemoize(
  (before: readonly object[], after: readonly object[]): Change<object>[] | null => {
    const changes: Change<object>[] = [];
    let old = 0;
    let place = 0;
    while (old < before.length || place < after.length) {
      if (before[old] === after[place]) {
        old += 1;
        place += 1;
        continue;
      }
      if (changes.length === MOST_CHANGES) return null;
      const isAdded = place < after.length && before[old] === after[place + 1];
      const isRemoved = !isAdded && old < before.length && before[old + 1] === after[place];
      changes.push({
        before: isAdded ? undefined : before[old],
        after: isRemoved ? undefined : after[place],
        place,
      });
      if (!isAdded) old += 1;
      if (!isRemoved) place += 1;
    }
    return changes;
  },
);

interface Derived<Item> {
  items: readonly Item[];
  result: readonly Item[];
  /** missing when their places no longer fit the list */
  entries?: Entry<Item>[];
}

/**
 * A selector for the items that pass a test, in the list's own order or in a given one.
 *
 * It follows its list: after a change it looks at the changed items alone, and gives back the very list of before
 * when that still holds. So a change to one task costs little in a team of thousands, and only the screens that
 * show the task are drawn again. The test must depend on nothing but item and arguments.
 */
export function makeListSelector<Item extends { id: string }, Args extends unknown[]>(
  getTest: (...args: Args) => (item: Item) => unknown,
  order: Order<Item> = {},
) {
  // For each set of arguments the last result; held weakly, so that a former team's records can go.
  const getMemory = weakMapMemoize((..._args: Args): { last?: WeakRef<Derived<Item>> } => ({}), {
    maxSize: 200,
  });

  const derive = weakMapMemoize((items: readonly Item[], ...args: Args): Derived<Item> => {
    const passes = getTest(...args);
    const memory = getMemory(...args);
    const last = memory.last?.deref();
    const derived = (last && follow(last, items, passes, order)) ?? start(items, passes, order);
    if (last && isSameList(last.result, derived.result)) derived.result = last.result;
    memory.last = new WeakRef(derived);
    return derived;
  });

  return (items: readonly Item[], ...args: Args): readonly Item[] => derive(items, ...args).result;
}

function start<Item extends { id: string }>(
  items: readonly Item[],
  passes: (item: Item) => unknown,
  order: Order<Item>,
): Derived<Item> {
  const entries = makeEntries(items, order, passes);
  return { items, entries, result: entries.length ? toItems(entries, order) : NO_ITEMS };
}

/** The last result, brought up to date with what has changed in the list; null when that takes a new start. */
function follow<Item extends { id: string }>(
  last: Derived<Item>,
  items: readonly Item[],
  passes: (item: Item) => unknown,
  order: Order<Item>,
): Derived<Item> | null {
  const changes = getChanges(last.items, items) as Change<Item>[] | null;
  if (!changes) return null;

  const inPlace = changes.every(({ before, after }) => before && after);
  const entries = inPlace ? last.entries : undefined;
  let hasChanged = false;
  for (const { before, after, place } of changes) {
    const old = before && passes(before) ? before : undefined;
    const now = after && passes(after) ? after : undefined;
    if (!old && !now) continue;
    const isSameItem = before?.id === after?.id;
    if (!entries || !isSameItem || !replaceEntry(entries, old, now, place, order)) return null;
    hasChanged = true;
  }
  const result = !hasChanged ? last.result : entries?.length ? toItems(entries, order) : NO_ITEMS;
  return { items, entries, result };
}

function isSameList<Item>(one: readonly Item[], other: readonly Item[]) {
  return one === other || (one.length === other.length && one.every((item, index) => item === other[index]));
}

/**
 * Finds a record by its id. It looks first where the record stood last time, since rows ask again and again
 * and records seldom move.
 */
export function makeFindRecord<Item>(matches: (item: Item, id: string) => boolean) {
  const places = new Map<string, number>();

  return (items: readonly Item[], id: string | null | undefined): Item | undefined => {
    if (!id) return undefined;
    const known = items[places.get(id) ?? -1];
    if (known && matches(known, id)) return known;
    const place = items.findIndex((item) => matches(item, id));
    if (place >= 0) places.set(id, place);
    return items[place];
  };
}
