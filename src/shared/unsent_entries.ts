import { toServerTime } from '@/core/dates';
import { getRowKey, isTempId } from '@/core/utils';
import { keepRefusedTexts } from '@/domain/refused_texts';
import { store } from '@/store';
import { getCurrentUserId } from '@/store/accessors';
import type { Id, TaskRecord } from '@/store/records';

/** What was typed under a list and is not in it. */
export interface UnsentEntry {
  text: string;
  /** when it was sent, by the service's clock; missing when it never was */
  sentMs?: number;
  /** what the list held then */
  listedIds?: Set<Id>;
}

const getAll = keepRefusedTexts<UnsentEntry[]>();

/** How far the clocks of the device and the service may be apart. */
const CLOCKS_MS = 60_000;

/** A checklist's items tell neither who has made them nor when. */
type Listed = Pick<TaskRecord, 'id' | 'name'> & Partial<Pick<TaskRecord, 'created_by' | 'created_at'>>;

/** The subtasks of a task, the tasks of a milestone or the items of a checklist. */
function getListed(ownerId: Id): Listed[] {
  const { tasks, checklists } = store.getState();
  const checklist = checklists.items.find(({ id }) => id === ownerId);
  return checklist?.items ?? tasks.items.filter((one) => one.task === ownerId || one.milestone === ownerId);
}

/** The text as it is sent now. */
export const toSent = (ownerId: Id, text: string): UnsentEntry => ({
  text,
  sentMs: toServerTime(Date.now()),
  listedIds: new Set(getListed(ownerId).map(({ id }) => id)),
});

const arrivedIds = new Set<Id>();

/**
 * Whether the list has the entry all the same, because only the answer was lost: sending it again would make a second
 * one. Each record stands for one entry.
 */
export function takeArrived(ownerId: Id, { text, sentMs, listedIds }: UnsentEntry): boolean {
  if (!sentMs) return false;
  const arrived = getListed(ownerId).find(
    ({ id, name, created_by = getCurrentUserId(), created_at }) =>
      name === text &&
      created_by === getCurrentUserId() &&
      !(created_at && Date.parse(created_at) < sentMs - CLOCKS_MS) &&
      !listedIds?.has(id) &&
      !arrivedIds.has(id) &&
      !isTempId(id) &&
      getRowKey(id) === id, // otherwise another entry has had its answer
  );
  if (arrived) arrivedIds.add(arrived.id);
  return !!arrived;
}

export function keepUnsent(ownerId: Id, entry: UnsentEntry, isFirst = false) {
  const others = getAll().get(ownerId) ?? [];
  getAll().set(ownerId, isFirst ? [entry, ...others] : [...others, entry]);
}

/** The oldest one, which is no longer kept here. */
export function takeUnsent(ownerId: Id): UnsentEntry | undefined {
  const [first, ...others] = (getAll().get(ownerId) ?? []).filter((entry) => !takeArrived(ownerId, entry));
  getAll().set(ownerId, others);
  return first;
}
