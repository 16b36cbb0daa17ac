import { store } from '@/store';
import type { ChecklistItemRecord, ChecklistRecord, Id } from '@/store/records';

import { createOnce } from './lost_answers';
import { del, get, post, put, restCall } from './requests/call';
import { createFamily, family, recordFamily } from './requests/families';
import { toMessage } from './requests/request_worker';

export const createChecklist = restCall((taskId: Id, { name }: Partial<ChecklistRecord>) =>
  post<ChecklistRecord>('checklists', { task_id: taskId, name }),
);

export const fetchChecklist = restCall((id: Id) => get<ChecklistRecord>(`checklists/${id}`));

export const updateChecklist = restCall((id: Id, { name, order }: Partial<ChecklistRecord>) =>
  put(`checklists/${id}`, { name, order }),
);

export const removeChecklist = restCall((id: Id) => del(`checklists/${id}`));

export const createChecklistItems = restCall((id: Id, items: Partial<ChecklistItemRecord>[]) =>
  post<ChecklistItemRecord[]>(`checklists/${id}`, items),
);

export const updateChecklistItem = restCall(
  (id: Id, itemId: Id, { name, completed, order }: Partial<ChecklistItemRecord>) =>
    put(`checklists/${id}/${itemId}`, { name, completed, order }),
);

export const removeChecklistItem = restCall((id: Id, itemId: Id) => del(`checklists/${id}/${itemId}`));

const createItemsOnce = createOnce(
  createChecklistItems,
  {
    getHeld: (id) => store.getState().checklists.items.find((checklist) => checklist.id === id)?.items,
    read: (_sinceMs, id) => fetchChecklist.quietly(id).then(({ items = [] }) => items),
  },
  (made) => [made],
);

const getIds = (items: Partial<ChecklistItemRecord>[]) => items.map(({ id }) => id);

export const checklistsWorkers = [
  createFamily('CHECKLIST_CREATE', createChecklist, ['taskId', 'checklist'], ({ id }) => ({
    checklistId: id,
  })),
  recordFamily('CHECKLIST_FETCH', fetchChecklist, 'checklistId', 'checklist'),
  family('CHECKLIST_UPDATE', updateChecklist, ['checklistId', 'checklistProps'], 'checklist'),
  family('CHECKLIST_REMOVE', removeChecklist, ['checklistId']),
  family('CHECKLIST_ITEMS_CREATE', createItemsOnce, ['checklistId', 'checklistItems'], {
    successPayload: (checklistItems, { payload }) => ({
      checklistItems,
      checklistId: payload.checklistId,
      pendingIds: getIds(payload.checklistItems),
    }),
    errorPayload: (error, { payload }) => ({ ...toMessage(error), checklistId: payload.checklistId }),
    newIds: ({ checklistItems }) => getIds(checklistItems),
    realIds: getIds,
  }),
  family(
    'CHECKLIST_ITEM_UPDATE',
    updateChecklistItem,
    ['checklistId', 'checklistItemId', 'checklistItemProps'],
    'checklistItem',
  ),
  family('CHECKLIST_ITEM_REMOVE', removeChecklistItem, ['checklistId', 'checklistItemId']),
];
