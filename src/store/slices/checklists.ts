import { cleanObject, removeDupes } from '@/core/utils/records';
import {
  addition,
  createSlice,
  creation,
  on,
  onItems,
  type Reaction,
  removal,
  singleFetch,
  toTombstone,
  update,
} from '@/store/entity_slice';
import { addMissing, changeRecord, dropRecords, withFields } from '@/store/record_list';
import type { ChecklistItemRecord, ChecklistRecord } from '@/store/records';

export interface ChecklistsState {
  items: ChecklistRecord[];
}

const initialState: ChecklistsState = { items: [] };

/** Changes the entries of the one checklist that the payload names. */
const onEntries = (
  change: (entries: ChecklistItemRecord[], payload: any) => ChecklistItemRecord[],
): Reaction<ChecklistsState> =>
  onItems<ChecklistRecord>((checklists, payload) =>
    changeRecord(checklists, payload.checklistId, (checklist) =>
      withFields(checklist, { items: change(checklist.items ?? [], payload) }),
    ),
  );

export const checklists = createSlice(initialState, {
  ...creation('CHECKLIST_CREATE', 'checklist', addMissing),
  CHECKLIST_ADD_SOCKET: addition('checklist', addMissing),
  ...singleFetch('CHECKLIST_FETCH', 'checklist'),
  ...on(['CHECKLIST_UPDATE_REQUESTED', 'CHECKLIST_UPDATE_SOCKET'], update('checklist')),
  ...on(['CHECKLIST_REMOVE_REQUESTED', 'CHECKLIST_REMOVE_SOCKET'], removal('checklist', toTombstone)),

  ...on(
    ['CHECKLIST_ITEMS_CREATE_REQUESTED', 'CHECKLIST_ITEMS_ADD_SOCKET'],
    onEntries((entries, { checklistItems }) => removeDupes([...entries, ...checklistItems])),
  ),
  // Others may be on their way as well: only those of this request take their new form.
  CHECKLIST_ITEMS_CREATE_SUCCEEDED: onEntries((entries, { checklistItems, pendingIds = [] }) => {
    const replaced = [...pendingIds, ...checklistItems.map(({ id }: ChecklistItemRecord) => id)];
    return [...dropRecords(entries, ({ id }) => replaced.includes(id)), ...checklistItems];
  }),
  ...on(
    ['CHECKLIST_ITEM_UPDATE_REQUESTED', 'CHECKLIST_ITEM_UPDATE_SOCKET'],
    onEntries((entries, { checklistItemId, checklistItemProps, checklistItem }) =>
      changeRecord(entries, checklistItemId, (entry) =>
        withFields(entry, cleanObject(checklistItemProps ?? checklistItem)),
      ),
    ),
  ),
  ...on(
    ['CHECKLIST_ITEM_REMOVE_REQUESTED', 'CHECKLIST_ITEM_REMOVE_SOCKET'],
    onEntries((entries, { checklistItemId }) => dropRecords(entries, ({ id }) => id === checklistItemId)),
  ),
});
