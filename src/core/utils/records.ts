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

const LISTS = new Set(
  (
    'assignees associations attachments checklists disabled_modules documents folder_stack goals heardBy hidden ' +
    'hidden_for items labels linked_tasks meeting_ids members options passed_tours permissions project_modules ' +
    'projects reactions repliers seen_by skipped_help teams'
  ).split(' '),
);

/** A doc's text and the steps of its editor. */
const NOT_RECORDS = new Set(['changes', 'content']);

/**
 * A service may write an empty list as null. Whoever reads a record says what a missing list means, but not what null
 * does, so it becomes an empty one in what has just been parsed. The `fields` of a record aren't among them: null says
 * that its values have to be fetched.
 */
export function fillLists<Parsed>(parsed: Parsed): Parsed {
  const record = parsed as Record<string, unknown>;
  for (const key in record) {
    const value = record[key];
    if (value === null) {
      if (LISTS.has(key)) record[key] = [];
    } else if (typeof value === 'object' && !NOT_RECORDS.has(key)) fillLists(value);
  }
  return parsed;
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
