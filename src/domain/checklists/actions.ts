import { createTempId } from '@/core/utils';
import { dispatchPromise } from '@/store';
import type { ChecklistItemRecord, ChecklistRecord, Id } from '@/store/records';

// The store shows each change at once; the promises settle when the service has answered. With `preventSave` only the
// store changes.

type ChecklistProps = Partial<Pick<ChecklistRecord, 'name' | 'order'>>;
type ItemProps = Partial<Pick<ChecklistItemRecord, 'name' | 'completed' | 'order'>>;

export const createChecklist = (taskId: Id, { name = '' }: ChecklistProps): Promise<ChecklistRecord> =>
  dispatchPromise({
    type: 'CHECKLIST_CREATE_REQUESTED',
    payload: { taskId, checklist: { id: createTempId(), name } },
  });

export const fetchChecklist = (checklistId: Id): Promise<ChecklistRecord> =>
  dispatchPromise({ type: 'CHECKLIST_FETCH_REQUESTED', payload: { checklistId } });

export const updateChecklist = (
  checklistId: Id,
  checklistProps: ChecklistProps,
  preventSave?: boolean,
): Promise<any> =>
  dispatchPromise({
    type: 'CHECKLIST_UPDATE_REQUESTED',
    payload: { checklistId, checklistProps },
    preventSave,
  });

export const removeChecklist = (checklistId: Id): Promise<any> =>
  dispatchPromise({ type: 'CHECKLIST_REMOVE_REQUESTED', payload: { checklistId } });

export const createChecklistItems = (
  checklistId: Id,
  items: readonly ItemProps[],
): Promise<ChecklistItemRecord[]> =>
  dispatchPromise({
    type: 'CHECKLIST_ITEMS_CREATE_REQUESTED',
    payload: {
      checklistId,
      checklistItems: items.map(({ name = '', order }) => ({
        id: createTempId(),
        name,
        completed: false,
        order,
      })),
    },
  });

export const updateChecklistItem = (
  checklistId: Id,
  checklistItemId: Id,
  checklistItemProps: ItemProps,
  preventSave?: boolean,
): Promise<any> =>
  dispatchPromise({
    type: 'CHECKLIST_ITEM_UPDATE_REQUESTED',
    payload: { checklistId, checklistItemId, checklistItemProps },
    preventSave,
  });

export const removeChecklistItem = (checklistId: Id, checklistItemId: Id): Promise<any> =>
  dispatchPromise({ type: 'CHECKLIST_ITEM_REMOVE_REQUESTED', payload: { checklistId, checklistItemId } });
