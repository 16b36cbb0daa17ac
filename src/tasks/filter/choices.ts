import type { Id, TaskRecord } from '@/store/records';

// What the filter offers, and what follows from a choice.

/** Null: no condition. */
export type Choice = readonly Id[] | string | null | undefined;

export const NOT_ASSIGNED = 'unassigned';

/** A condition may be saved as a single id. */
export const toList = (value: Choice): readonly Id[] =>
  !value ? [] : typeof value === 'string' ? [value] : value;

/** Adds what isn't chosen and takes out what is; an empty list is no condition. */
export function toggle(value: Choice, id: Id | null): readonly Id[] | null {
  if (id === null) return null;
  const chosen = toList(value);
  const next = chosen.includes(id) ? chosen.filter((one) => one !== id) : [...chosen, id];
  return next.length ? next : null;
}

/** "Not Assigned" and people exclude each other. */
export function toggleAssignee(value: Choice, id: Id | null): readonly Id[] | string | null {
  if (id === NOT_ASSIGNED) return NOT_ASSIGNED;
  return toggle(value === NOT_ASSIGNED ? null : value, id);
}

/** All ids that the tasks hold, in the order in which they come first. */
export function collectIds(
  tasks: readonly TaskRecord[],
  read: (task: TaskRecord) => readonly Id[] | Id | null | undefined,
): Set<Id> {
  const ids = new Set<Id>();
  for (const task of tasks) toList(read(task)).forEach((id) => ids.add(id));
  return ids;
}

export const keepUsed = <Item extends { id: Id }>(items: readonly Item[], used: ReadonlySet<Id>): Item[] =>
  items.filter(({ id }) => used.has(id));

/** In the order of the records; those that have none come first. */
export function sortByRecords(ids: ReadonlySet<Id>, records: readonly { id: Id }[]): Id[] {
  const places = new Map(records.map(({ id }, index) => [id, index]));
  return [...ids].sort((a, b) => (places.get(a) ?? -1) - (places.get(b) ?? -1));
}
