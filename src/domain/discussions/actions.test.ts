import { root } from '@/frame/root_worker';
import { navigateToPath } from '@/domain/path_navigator';
import { AjaxService } from '@/core/request';
import { createDiscussion, startConversation } from '@/domain/discussions/actions';
import { startWorkers, store } from '@/store';
import type { DiscussionRecord } from '@/store/records';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
jest.mock('@/domain/path_navigator', () => ({ navigateToPath: jest.fn() }));
const service = jest.mocked(AjaxService);
startWorkers(root);

const withMembers = (...ids: string[]) =>
  ids.map((id) => ({ id, is_owner: false, is_muted: false, joined: true }));
const direct: DiscussionRecord = { id: 'c1', type: 'direct', members: withMembers('me', 'ann') };
const group: DiscussionRecord = { id: 'c2', type: 'group', members: withMembers('ben', 'me') };

beforeEach(() => {
  jest.clearAllMocks();
  service.mockResolvedValue({ data: { id: 'new' } });
  store.dispatch({ type: 'RESET_STORE' });
  store.dispatch({ type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user: { id: 'me' } } });
  store.dispatch({ type: 'DISCUSSIONS_FETCH_SUCCEEDED', payload: { discussions: [direct, group] } });
});

it.each([
  ['somebody with a direct chat', 'ann', 'c1', 0],
  ['somebody who only shares a group', 'ben', 'new', 1],
  ['oneself', 'me', 'new', 1],
  ['nobody', undefined, undefined, 0],
])('opens the conversation with %s', async (_case, userId, chatId, requests) => {
  expect(await startConversation(userId)).toBe(chatId);
  expect(service).toHaveBeenCalledTimes(requests);
  expect(jest.mocked(navigateToPath).mock.calls).toEqual(chatId ? [[`chats/${chatId}`]] : []);
});

it('keeps one chat with oneself, of which one is the only member', async () => {
  const creating = startConversation('me', false);
  const made = store.getState().discussions.items.at(-1);
  expect(made).toMatchObject({ is_self: true, members: [{ id: 'me', is_owner: true }] });
  expect(made!.members).toHaveLength(1);
  expect(await creating).toBe('new');
  expect(await startConversation('me', false)).toBe('new');
  expect(service).toHaveBeenCalledTimes(1);
});

it('always makes a new group, with the user as its owner', async () => {
  const creating = createDiscussion({ type: 'group', invitees: ['ann'], name: 'Garden' });
  const [, , made] = store.getState().discussions.items;
  expect(made).toMatchObject({
    name: 'Garden',
    members: [
      { id: 'me', is_owner: true },
      { id: 'ann', joined: false },
    ],
  });
  expect(await creating).toEqual({ id: 'new' });
});
