import { weakMapMemoize } from 'reselect';
import { makeFindRecord, NO_ITEMS } from '@/domain/list_selector';
import { compareNumbers, toPosition } from '@/domain/sorting';
import type { ChecklistItemRecord, ChecklistRecord } from '@/store/records';

const findChecklist = makeFindRecord<ChecklistRecord>((checklist, id) => checklist.id === id);

/** The checklist with that id, whatever its state. */
export const makeGetChecklist = () => findChecklist;

/** A checklist's items in their order. */
export const getSortedItems = weakMapMemoize(
  (items: readonly ChecklistItemRecord[] = NO_ITEMS): readonly ChecklistItemRecord[] =>
    [...items].sort((a, b) => compareNumbers(toPosition(a.order), toPosition(b.order))),
);
