import { findMade, noteSent, type Sent } from '@/api/lost_answers';
import { keepRefusedTexts } from '@/domain/refused_texts';
import { store } from '@/store';
import { getCurrentUserId } from '@/store/accessors';
import type { Id } from '@/store/records';

/** What was typed under a list and is not in it. */
export interface UnsentEntry {
  text: string;
  /** missing when it never was */
  sent?: Sent;
}

const getAll = keepRefusedTexts<UnsentEntry[]>();

/** The items of a checklist, or tasks, among them the subtasks of a task and those of a milestone. */
function getListed(ownerId: Id) {
  const { tasks, checklists } = store.getState();
  return checklists.items.find(({ id }) => id === ownerId)?.items ?? tasks.items;
}

/** The text as it is sent now. */
export const toSent = (ownerId: Id, text: string): UnsentEntry => ({
  text,
  sent: noteSent(text, getListed(ownerId)),
});

/** Whether the list has the entry all the same, because only the answer was lost. */
export const hasArrived = (ownerId: Id, { sent }: UnsentEntry): boolean =>
  !!sent && !!findMade<{ id: Id }>(getListed(ownerId), sent, getCurrentUserId());

export function keepUnsent(ownerId: Id, entry: UnsentEntry, isFirst = false) {
  const others = getAll().get(ownerId) ?? [];
  getAll().set(ownerId, isFirst ? [entry, ...others] : [...others, entry]);
}

/** The oldest one, which is no longer kept here. */
export function takeUnsent(ownerId: Id): UnsentEntry | undefined {
  const [first, ...others] = (getAll().get(ownerId) ?? []).filter((entry) => !hasArrived(ownerId, entry));
  getAll().set(ownerId, others);
  return first;
}
