import { root } from '@/frame/root_worker';
import { AjaxService } from '@/core/request';
import { createDoc, docUserEdit } from '@/domain/docs/actions';
import { getDocLastUpdate } from '@/domain/docs/members';
import { makeGetActiveProjectDocs } from '@/domain/docs/selectors';
import { startWorkers, store } from '@/store';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
startWorkers(root);
store.dispatch({ type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user: { id: 'me' } } });

it('shows a new personal note at once, with the user alone as its member', async () => {
  jest.mocked(AjaxService).mockResolvedValue({ data: { doc_id: 'd1' } });
  const creating = createDoc({ accessType: 'personal', members: [{ id: 'ann', permission: 'view' }] });
  const getNotes = () => makeGetActiveProjectDocs()(store.getState().docs.items, null, null, 'me');
  expect(getNotes()).toMatchObject([{ name: 'Untitled', members: [{ id: 'me', permission: 'edit' }] }]);
  await creating;
  expect(getNotes().map(({ id }) => id)).toEqual(['d1']);
});

it('counts the user as the last who changed a doc that they write in', () => {
  const members = [
    { id: 'me', permission: 'edit', last_edited: 1 },
    { id: 'ann', permission: 'edit', last_edited: 2 },
  ];
  store.dispatch({ type: 'DOC_ADD_SOCKET', payload: { doc: { id: 'd2', members } } });
  docUserEdit('d2');
  const doc = store.getState().docs.items.find(({ id }) => id === 'd2');
  expect(getDocLastUpdate(doc?.members, undefined).userId).toBe('me');
});
