/*
 * Plays the request, the socket event and the answer for one new checklist item through the
 * reducer in different orders, and expects the created item exactly once each time.
 */
import { createTempId } from '@/core/utils';
import type { Action } from '@/store/shapes';
import { checklists } from './checklists';

it('shows a new item once, whichever of its event and its answer comes first', () => {
  const sent = { id: createTempId(), name: 'Milk' };
  const made = { id: 'i1', name: 'Milk' };
  const create = { type: 'CHECKLIST_ITEMS_CREATE_REQUESTED', payload: { checklistItems: [sent] } };
  const event = { type: 'CHECKLIST_ITEMS_ADD_SOCKET', payload: { checklistItems: [made] } };
  const answer = {
    type: 'CHECKLIST_ITEMS_CREATE_SUCCEEDED',
    payload: { checklistItems: [made], pendingIds: [sent.id] },
  };
  // Adds the checklist's id to each payload, as the reducer finds the list by it, and returns the
  // entries of that single list.
  const getItems = (...actions: Action[]) =>
    actions.reduce(
      (state, { type, payload }) => checklists(state, { type, payload: { ...payload, checklistId: 'c1' } }),
      { items: [{ id: 'c1', items: [] }] } as ReturnType<typeof checklists>,
    ).items[0]!.items;
  expect(getItems(create, event)).toEqual([made]);
  expect(getItems(create, event, answer)).toEqual([made]);
  expect(getItems(create, answer, event)).toEqual([made]);
});
