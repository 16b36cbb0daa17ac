import { root } from '@/frame/root_worker';
import { AjaxService } from '@/core/request';
import { createDoc } from '@/domain/docs/actions';
import { makeGetActiveProjectDocs } from '@/domain/docs/selectors';
import { startWorkers, store } from '@/store';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
startWorkers(root);

it('shows a new personal note at once, with the user alone as its member', async () => {
  store.dispatch({ type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user: { id: 'me' } } });
  jest.mocked(AjaxService).mockResolvedValue({ data: { doc_id: 'd1' } });
  const creating = createDoc({ accessType: 'personal', members: [{ id: 'ann', permission: 'view' }] });
  const getNotes = () => makeGetActiveProjectDocs()(store.getState().docs.items, null, null, 'me');
  expect(getNotes()).toMatchObject([{ name: 'Untitled', members: [{ id: 'me', permission: 'edit' }] }]);
  await creating;
  expect(getNotes().map(({ id }) => id)).toEqual(['d1']);
});
