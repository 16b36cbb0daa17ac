/**
 * One item for each key, the first that has it; the key is the record's `id` unless `getKey` says otherwise.
 * Items without a key all stay: records that wait for their id must not swallow each other.
 */
export function removeDupes<Item>(items: readonly Item[], getKey: (item: Item) => unknown = getId): Item[] {
  const seen = new Set<unknown>();
  return items.filter((item) => {
    const key = getKey(item);
    if (key == null) return true;
    if (seen.has(key)) return false;
    seen.add(key);
    return true;
  });
}

function getId(item: unknown): unknown {
  return (item as { id?: unknown } | null | undefined)?.id;
}

/** The record without its unset fields. Null stays: it clears a field at the service. */
export function cleanObject<Fields extends object>(record: Fields): Fields;
export function cleanObject<Fields extends object>(record: Fields | null | undefined): Partial<Fields>;
export function cleanObject(record: object | null | undefined) {
  return Object.fromEntries(Object.entries(record ?? {}).filter(([, value]) => value !== undefined));
}

// The service's ids have no "-", so none of them can look like one of ours.
const TEMP_PREFIX = 'temp-';
let tempIds = 0;

/** An id for a record that the service doesn't know yet. */
export function createTempId(): string {
  tempIds += 1;
  return `${TEMP_PREFIX}${Date.now().toString(36)}-${Math.random().toString(36).slice(2, 10)}-${tempIds}`;
}

export function isTempId(id: unknown): boolean {
  return typeof id === 'string' && id.startsWith(TEMP_PREFIX);
}

const firstIds = new Map<string, string>();

/** Says that the service has named a new record. */
export const noteId = (tempId: string, id: string) => void firstIds.set(id, tempId);

/** The key of a record's row. It outlasts the record's first id, so that a tap that has begun on the row ends on it. */
export const getRowKey = (id: string): string => firstIds.get(id) ?? id;

/** The id behind a container's `id` property, which may also be a whole record. */
export function extractId(id: string | { id: string }): string;
export function extractId(id: string | { id?: string | null } | null | undefined): string | undefined;
export function extractId(id: string | { id?: string | null } | null | undefined) {
  return (typeof id === 'object' ? id?.id : id) ?? undefined;
}
