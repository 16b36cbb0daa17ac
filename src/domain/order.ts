import { compareNumbers } from '@/domain/sorting';

/** How a list is sorted. Items that are equal in all of it keep the order of the list they come from. */
export interface Order<Item> {
  /** the lowest comes first; worked out once for each item */
  getNumber?: (item: Item) => number;
  /** decides between items with the same number */
  getSecondNumber?: (item: Item) => number;
  /** decides between items whose numbers are equal, or that have none */
  compare?: (a: Item, b: Item) => number;
  /** Items that name another one of the list stand right behind it, in an order of their own. */
  members?: {
    getHeadId: (item: Item) => string | null | undefined;
    getNumber?: (item: Item) => number;
  };
  /** a last step over the sorted list, for what no comparison of two items can say */
  finish?: (items: Item[]) => Item[];
}

/** An item in its sorted list, with all that its place there depends on. */
export interface Entry<Item> {
  item: Item;
  /** in the list that it comes from */
  place: number;
  number: number;
  secondNumber: number;
  head: Entry<Item> | undefined;
}

type Identified = { id: string };

const getZero = () => 0;

export const sortList = <Item extends Identified>(items: readonly Item[], order: Order<Item>): Item[] =>
  toItems(makeEntries(items, order), order);

export function toItems<Item>(entries: readonly Entry<Item>[], order: Order<Item>): Item[] {
  const items = entries.map(({ item }) => item);
  return order.finish ? order.finish(items) : items;
}

const makeEntry = <Item>(
  item: Item,
  place: number,
  { getNumber = getZero, getSecondNumber = getZero }: Order<Item>,
): Entry<Item> => ({
  item,
  place,
  number: getNumber(item),
  secondNumber: getSecondNumber(item),
  head: undefined,
});

/** Sorted, and only of the items that pass. */
export function makeEntries<Item extends Identified>(
  items: readonly Item[],
  order: Order<Item>,
  passes?: (item: Item) => unknown,
): Entry<Item>[] {
  const entries: Entry<Item>[] = [];
  items.forEach((item, place) => {
    if (!passes || passes(item)) entries.push(makeEntry(item, place, order));
  });
  joinHeads(entries, order);
  // Many lists come sorted, and phones take as long for those as for any other.
  const isSorted = entries.every(
    (entry, index) => !index || compareEntries(entries[index - 1]!, entry, order) <= 0,
  );
  return isSorted ? entries : entries.sort((a, b) => compareEntries(a, b, order));
}

function joinHeads<Item extends Identified>(entries: readonly Entry<Item>[], order: Order<Item>) {
  const { members } = order;
  if (!members) return;
  const wanted = new Set<string>();
  for (const { item } of entries) {
    const headId = members.getHeadId(item);
    if (headId) wanted.add(headId);
  }
  if (!wanted.size) return;

  const heads = new Map<string, Entry<Item>>();
  for (const entry of entries) {
    const { id } = entry.item;
    if (wanted.has(id) && !heads.has(id)) heads.set(id, entry);
  }
  for (const entry of entries) {
    const headId = members.getHeadId(entry.item);
    if (headId) joinHead(entry, heads.get(headId), order);
  }
}

/** A member has no members of its own: where two name each other, the first to come is the head. */
function joinHead<Item>(entry: Entry<Item>, head: Entry<Item> | undefined, { members }: Order<Item>) {
  if (!head || head === entry || head.head) return;
  entry.head = head;
  entry.number = members?.getNumber?.(entry.item) ?? 0;
  entry.secondNumber = 0;
}

function compareEntries<Item>(a: Entry<Item>, b: Entry<Item>, order: Order<Item>): number {
  const headA = a.head ?? a;
  const headB = b.head ?? b;
  if (headA === headB) {
    if (a === headA) return -1;
    if (b === headB) return 1;
    return compareNumbers(a.number, b.number) || a.place - b.place;
  }
  // Spelled out: each call of an imported function looks it up first, and a long list is compared 100,000 times.
  if (headA.number < headB.number) return -1;
  if (headA.number > headB.number) return 1;
  if (headA.secondNumber < headB.secondNumber) return -1;
  if (headA.secondNumber > headB.secondNumber) return 1;
  return order.compare?.(headA.item, headB.item) || headA.place - headB.place;
}

/**
 * Takes an item out of the sorted entries, puts one in, or replaces one by its new version, without sorting the
 * rest. Gives false when heads and members must find each other anew; the entries are of no use then.
 */
export function replaceEntry<Item extends Identified>(
  entries: Entry<Item>[],
  before: Item | undefined,
  after: Item | undefined,
  place: number,
  order: Order<Item>,
): boolean {
  const { members } = order;
  const index = before ? entries.findIndex(({ item }) => item === before) : -1;
  const old = entries[index];
  const keepsHead = !!before && !!after && members?.getHeadId(before) === members?.getHeadId(after);
  let size = 1;
  while (old && entries[index + size]?.head === old) size += 1;
  if (size > 1 && !keepsHead) return false;

  const [, ...family] = old ? entries.splice(index, size) : [];
  if (!after) return true;

  const entry = makeEntry(after, place, order);
  if (keepsHead) {
    if (old?.head) joinHead(entry, old.head, order);
    for (const member of family) member.head = entry;
  } else if (members) {
    if (entries.some(({ item }) => members.getHeadId(item) === after.id)) return false;
    const headId = members.getHeadId(after);
    if (headId)
      joinHead(
        entry,
        entries.find(({ item }) => item.id === headId),
        order,
      );
  }
  entries.splice(findIndex(entries, entry, order), 0, entry, ...family);
  return true;
}

function findIndex<Item>(entries: readonly Entry<Item>[], entry: Entry<Item>, order: Order<Item>) {
  let low = 0;
  let high = entries.length;
  while (low < high) {
    const middle = (low + high) >> 1;
    if (compareEntries(entries[middle]!, entry, order) < 0) low = middle + 1;
    else high = middle;
  }
  return low;
}
