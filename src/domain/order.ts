/** How a list is sorted. Items that are equal in all of it keep the order of the list they come from. */
export interface Order<Item> {
  /** the first number that differs decides; worked out once for each item */
  getNumbers?: (item: Item) => readonly number[];
  /** decides between items whose numbers are all equal, or that have none */
  compare?: (a: Item, b: Item) => number;
  /** Items that name another one of the list stand right behind it, in an order of their own. */
  members?: {
    getHeadId: (item: Item) => string | null | undefined;
    getNumbers: (item: Item) => readonly number[];
  };
  /** a last step over the sorted list, for what no comparison of two items can say */
  finish?: (items: Item[]) => Item[];
}

/** An item in its sorted list, with all that its place there depends on. */
export interface Entry<Item> {
  item: Item;
  /** in the list that it comes from */
  place: number;
  numbers: readonly number[];
  head: Entry<Item> | undefined;
}

type Identified = { id: string };

const NO_NUMBERS: readonly number[] = [];
const getNone = () => NO_NUMBERS;

export function sortList<Item extends Identified>(items: readonly Item[], order: Order<Item>): Item[] {
  return toItems(
    makeEntries(
      items.map((item, place) => ({ item, place })),
      order,
    ),
    order,
  );
}

export function toItems<Item>(entries: readonly Entry<Item>[], order: Order<Item>): Item[] {
  const items = entries.map(({ item }) => item);
  return order.finish ? order.finish(items) : items;
}

export function makeEntries<Item extends Identified>(
  found: readonly Pick<Entry<Item>, 'item' | 'place'>[],
  order: Order<Item>,
): Entry<Item>[] {
  const { getNumbers = getNone, members } = order;
  const entries = found.map(({ item, place }): Entry<Item> => ({
    item,
    place,
    numbers: getNumbers(item),
    head: undefined,
  }));
  if (members) {
    const wanted = new Set(entries.map(({ item }) => members.getHeadId(item)));
    const heads = new Map<unknown, Entry<Item>>();
    for (const entry of entries) {
      const { id } = entry.item;
      if (wanted.has(id) && !heads.has(id)) heads.set(id, entry);
    }
    for (const entry of entries) joinHead(entry, heads.get(members.getHeadId(entry.item)), order);
  }
  return entries.sort((a, b) => compareEntries(a, b, order));
}

/** A member has no members of its own: where two name each other, the first to come is the head. */
function joinHead<Item>(entry: Entry<Item>, head: Entry<Item> | undefined, order: Order<Item>) {
  if (!head || head === entry || head.head) return;
  entry.head = head;
  entry.numbers = order.members!.getNumbers(entry.item);
}

function compareEntries<Item>(a: Entry<Item>, b: Entry<Item>, order: Order<Item>): number {
  const headA = a.head ?? a;
  const headB = b.head ?? b;
  if (headA === headB) {
    if (a === headA) return -1;
    if (b === headB) return 1;
    return compareNumberLists(a.numbers, b.numbers) || a.place - b.place;
  }
  return (
    compareNumberLists(headA.numbers, headB.numbers) ||
    order.compare?.(headA.item, headB.item) ||
    headA.place - headB.place
  );
}

function compareNumberLists(a: readonly number[], b: readonly number[]) {
  for (let index = 0; index < a.length; index += 1) {
    // Not by their difference: that of two infinite numbers is no number.
    if (a[index]! < b[index]!) return -1;
    if (a[index]! > b[index]!) return 1;
  }
  return 0;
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
  const { getNumbers = getNone, members } = order;
  const index = before ? entries.findIndex(({ item }) => item === before) : -1;
  const old = entries[index];
  const keepsHead = !!before && !!after && members?.getHeadId(before) === members?.getHeadId(after);
  let size = 1;
  while (old && entries[index + size]?.head === old) size += 1;
  if (size > 1 && !keepsHead) return false;

  const [, ...family] = old ? entries.splice(index, size) : [];
  if (!after) return true;

  const entry: Entry<Item> = { item: after, place, numbers: getNumbers(after), head: undefined };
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
