/** A point in time as the records hold it: the service's text, or what the app itself has written. */
export type TimeValue = string | number | Date | null | undefined;

/** In milliseconds, or `missing` where there is no readable time. */
export function toTime(value: TimeValue, missing: number): number {
  if (!value) return missing;
  const time = typeof value === 'string' ? Date.parse(value) : Number(value);
  return Number.isNaN(time) ? missing : time;
}

/**
 * A record's position as a number; the service also writes it as text. One without a position comes last, as a
 * record made on this device does until the service has given it a place.
 */
export function toPosition(order: unknown): number {
  const position = order == null || order === '' ? NaN : Number(order);
  return Number.isNaN(position) ? Infinity : position;
}

/** By plain character codes, so that the order is the same in every language. */
export const compareTexts = (a: string, b: string) => (a < b ? -1 : a > b ? 1 : 0);

/** Also right for two infinite numbers, whose difference is none. */
export const compareNumbers = (a: number, b: number) => (a < b ? -1 : a > b ? 1 : 0);

export const compareNames = (a: { name?: string | null }, b: { name?: string | null }) =>
  compareTexts((a.name ?? '').toLowerCase(), (b.name ?? '').toLowerCase());

/**
 * Sorts the items of each group among themselves: they share out the places that they hold. Items without a
 * group stay where they are.
 */
export function sortWithinGroups<Item>(
  items: readonly Item[],
  getGroup: (item: Item) => string | null | undefined,
  compare: (a: Item, b: Item) => number,
): Item[] {
  const groups = new Map<string, Item[]>();
  for (const item of items) {
    const key = getGroup(item);
    if (!key) continue;
    const group = groups.get(key);
    if (group) group.push(item);
    else groups.set(key, [item]);
  }
  for (const group of groups.values()) group.sort(compare);
  return items.map((item) => groups.get(getGroup(item) ?? '')?.shift() ?? item);
}

/**
 * Puts those items that the user has given a position into the order of their positions. They share out the
 * places that they hold, and the others stay, so that there is one order for any mix of the two.
 */
export const arrangeByUser = <Item extends { id: string }>(
  items: readonly Item[],
  positions: Readonly<Record<string, number>> = {},
): Item[] =>
  sortWithinGroups(
    items,
    ({ id }) => (id in positions ? 'arranged' : null),
    (a, b) => compareNumbers(toPosition(positions[a.id]), toPosition(positions[b.id])),
  );
