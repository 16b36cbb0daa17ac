// Lists of records, one for each id. Every function gives back the very list when nothing in it changes, and
// the very records that it leaves alone, so that readers can compare by identity.

import { removeDupes } from '@/core/utils/records';
import type { Id, StoreMarks } from '@/store/records';

interface Item extends StoreMarks {
  /** null while a record made on the device waits for the service's id */
  id: Id | null;
}

/** One pass: `change` gives back the record itself to leave it alone. */
export function changeRecords<Record>(items: Record[], change: (record: Record) => Record): Record[] {
  let changed: Record[] | undefined;
  items.forEach((record, index) => {
    const next = change(record);
    if (next !== record) (changed ??= items.slice())[index] = next;
  });
  return changed ?? items;
}

/** Changes the record with that id; nothing when there is none. */
export function changeRecord<Record extends Item>(
  items: Record[],
  id: Id | null | undefined,
  change: (record: Record) => Record,
): Record[] {
  const index = id == null ? -1 : items.findIndex((record) => record.id === id);
  const record = items[index];
  if (!record) return items;
  const next = change(record);
  if (next === record) return items;
  const changed = items.slice();
  changed[index] = next;
  return changed;
}

export function dropRecords<Record>(items: Record[], isDropped: (record: Record) => boolean): Record[] {
  const kept = items.filter((record) => !isDropped(record));
  return kept.length === items.length ? items : kept;
}

/** At the front, in place of a stored copy. */
export const putFirst = <Record extends Item>(items: Record[], record: Record): Record[] => [
  record,
  ...withoutCopies(items, record),
];

/** At the end, in place of a stored copy. */
export const putLast = <Record extends Item>(items: Record[], record: Record): Record[] => [
  ...withoutCopies(items, record),
  record,
];

/** At the end, unless it is stored already. The mark of a failed fetch gives way. */
export function addMissing<Record extends Item>(items: Record[], record: Record): Record[] {
  const stored = record.id == null ? undefined : items.find(({ id }) => id === record.id);
  if (!stored) return [...items, record];
  return stored.error ? putLast(items, record) : items;
}

const withoutCopies = <Record extends Item>(items: Record[], { id }: Record): Record[] =>
  id == null ? items : dropRecords(items, (record) => record.id === id);

/** The fetched records in the service's order, then the stored ones that it did not send. */
export function fetchedFirst<Record extends Item>(stored: Record[], fetched: Record[]): Record[] {
  if (!fetched.length) return stored;
  const fetchedIds = new Set(fetched.map(({ id }) => id));
  return [...removeDupes(fetched), ...stored.filter(({ id }) => !fetchedIds.has(id))];
}

/**
 * The stored records keep their place and their fields, new ones follow. Only a record that waits for a fresh
 * copy gives way: otherwise one failed request would hide a person or a project until the team is loaded anew.
 */
export function storedFirst<Record extends Item>(
  stored: Record[],
  fetched: Record[],
  givesWay: (record: Record) => unknown = ({ loading, error, shouldRefetch }) =>
    loading || error || shouldRefetch,
): Record[] {
  const arrived = new Map(removeDupes(fetched).map((record) => [record.id, record]));
  const kept = changeRecords(stored, (record) => {
    const fresh = arrived.get(record.id);
    if (!fresh) return record;
    arrived.delete(record.id);
    return givesWay(record) ? fresh : record;
  });
  return arrived.size ? [...kept, ...arrived.values()] : kept;
}

/**
 * After a long break nobody tells what was deleted meanwhile. What still waits for a fresh copy when the whole list has
 * come is gone.
 */
export const withoutGone = <Record extends StoreMarks>(
  items: Record[],
  { offset, hasMore }: { offset?: number; hasMore?: boolean },
  isListed: (record: Record) => boolean = () => true,
): Record[] =>
  offset || hasMore ? items : dropRecords(items, (record) => !!record.shouldRefetch && isListed(record));

/** The record with the given fields laid over it; the record itself when they say nothing new. */
export function withFields<Record extends object>(record: Record, fields: Partial<Record>): Record {
  const isNews = (Object.keys(fields) as (keyof Record)[]).some((key) => !isSame(record[key], fields[key]));
  return isNews ? { ...record, ...fields } : record;
}

// The service echoes each change, so a list of ids often arrives a second time.
const isSame = (a: unknown, b: unknown): boolean =>
  Object.is(a, b) ||
  (Array.isArray(a) &&
    Array.isArray(b) &&
    a.length === b.length &&
    a.every((value, index) => Object.is(value, b[index])));

/** The values in the order of first appearance, each once; the very list when it has them all. */
export function withIds<Value = Id>(ids: Value[] | undefined, added: Value[] = []): Value[] | undefined {
  const all = [...new Set([...(ids ?? []), ...added])];
  return all.length === (ids?.length ?? 0) ? ids : all;
}

/** The very list when it has none of them. */
export const withoutIds = <Value = Id>(
  ids: Value[] | undefined,
  removed: Value[] = [],
): Value[] | undefined => ids && dropRecords(ids, (id) => removed.includes(id));
