/*
 * Keeps the checklists and, nested in each, its items. Reactions to whole checklists come from the
 * shared slice helpers, while those to items go through `onEntries`, which finds the list by
 * `checklistId` and hands over its entries. A new item is shown at once under a temporary id; its
 * socket event and the answer to its request may then arrive in either order, and both paths must
 * end with one entry under the final id.
 */
import { cleanObject, isTempId, removeDupes } from '@/core/utils/records';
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

/** On a slow network the event of an entry comes before its answer: it takes the place of the one on its way. */
function addArrived(entries: ChecklistItemRecord[], arrived: ChecklistItemRecord): ChecklistItemRecord[] {
  // The answer came first, or the event came twice: the same array goes back.
  if (entries.some(({ id }) => id === arrived.id)) return entries;
  // An event doesn't carry the temporary id, so the name has to link the two. With two pending
  // items called "Milk", the first event replaces the first of them and the second event the
  // other.
  const sent = entries.find(({ id, name }) => isTempId(id) && name === arrived.name);
  return sent ? entries.map((entry) => (entry === sent ? arrived : entry)) : [...entries, arrived];
}

export const checklists = createSlice(initialState, {
  ...creation('CHECKLIST_CREATE', 'checklist', addMissing),
  CHECKLIST_ADD_SOCKET: addition('checklist', addMissing),
  ...singleFetch('CHECKLIST_FETCH', 'checklist'),
  ...on(['CHECKLIST_UPDATE_REQUESTED', 'CHECKLIST_UPDATE_SOCKET'], update('checklist')),
  ...on(['CHECKLIST_REMOVE_REQUESTED', 'CHECKLIST_REMOVE_SOCKET'], removal('checklist', toTombstone)),

  CHECKLIST_ITEMS_CREATE_REQUESTED: onEntries((entries, { checklistItems }) =>
    removeDupes([...entries, ...checklistItems]),
  ),
  CHECKLIST_ITEMS_ADD_SOCKET: onEntries((entries, { checklistItems }) =>
    checklistItems.reduce(addArrived, entries),
  ),
  // Others may be on their way as well: only those of this request take their new form.
  CHECKLIST_ITEMS_CREATE_SUCCEEDED: onEntries((entries, { checklistItems, pendingIds = [] }) => {
    // The final ids are dropped too, because the event may have stored them already. For a pending
    // "t1" answered by "i1", the entry goes whether it still stands as "t1" or already as "i1",
    // and "i1" is then appended once.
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
