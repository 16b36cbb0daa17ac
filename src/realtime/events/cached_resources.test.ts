import { clearQueryCache, queryClient } from '@/cache/client';
import { getListKey } from '@/cache/lists';
import { store } from '@/store';
import { createHub } from './hub';
import { socketListeners } from './listeners';

const hub = createHub(socketListeners);
const tell = (type: string, payload: object) => hub.emit({ type, payload });
const hold = (resource: string, ...items: object[]) =>
  queryClient.setQueryData(getListKey([resource]), items);
const read = (resource: string) => queryClient.getQueryData<any[]>(getListKey([resource]));

beforeEach(() => {
  clearQueryCache();
  store.dispatch({ type: 'RESET_STORE' });
  store.dispatch({ type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user: { id: 'me' } } });
});

it('adds a record once, with what its event leaves out', () => {
  hold('labels', { id: 'l1', name: 'old' }, { id: 'l2', removed: true });
  tell('label_created', { id: 'l1', name: 'again' });
  tell('label_created', { id: 'l2', name: 'back' });
  expect(read('labels')).toEqual([
    { id: 'l1', name: 'old' },
    expect.objectContaining({ id: 'l2', name: 'back', type: 'others', color: 'transparent' }),
  ]);
});

it('puts one label in the place of others, here and in the store', async () => {
  jest.useFakeTimers();
  store.dispatch({ type: 'TASKS_FETCH_SUCCEEDED', payload: { tasks: [{ id: 't1', labels: ['l2', 'l3'] }] } });
  hold('labels', { id: 'l1', name: 'old' }, { id: 'l2' }, { id: 'l3' });
  tell('labels_merged', { master_label_id: 'l1', merge_labels: ['l2'], updated_props: { name: 'new' } });
  tell('label_removed', { id: 'l3' });
  expect(read('labels')).toMatchObject([
    { id: 'l1', name: 'new' },
    { id: 'l2', removed: true },
    { id: 'l3', removed: true, removed_by: 'me' },
  ]);
  jest.runAllTimers();
  jest.useRealTimers();
  expect(store.getState().tasks.items[0]!.labels).toEqual(['l1']);
});

it('stops a timer now, or when the service says', () => {
  hold('time-tracking', { id: 'e1', active: true }, { id: 'e2', active: true });
  tell('time_tracking_stop', { id: 'e1' });
  tell('time_tracking_stop', { id: 'e2', end: '2024-05-02T09:00:00.000Z' });
  const [first, second] = read('time-tracking')!;
  expect(Date.now() - Date.parse(first.end)).toBeLessThan(5000);
  expect(second).toEqual({ id: 'e2', active: false, end: '2024-05-02T09:00:00.000Z' });
});

it('lists no notification of another team, whose records can’t be opened here', () => {
  store.dispatch({ type: 'TEAM_FETCH_SUCCEEDED', payload: { team: { id: 'here', url: 'here' } } });
  tell('new_notification', { id: 'n1', team: { id: 'there' } });
  tell('new_notification', { id: 'n2', team: { id: 'here' } });
  expect(read('notifications')).toMatchObject([{ id: 'n2' }]);
});

it.each(['project_kicked', 'project_removed'])('lists no news of a lost project after %s', (type) => {
  hold(
    'notifications',
    { id: 'n1', project: { id: 'p1' } },
    { id: 'n2', project: { id: 'p2' } },
    { id: 'n3' },
  );
  tell(type, { project_id: 'p1' });
  expect(read('notifications')).toMatchObject([{ id: 'n2' }, { id: 'n3' }]);
});

it.each([
  ['chat_removed', { id: 'c1' }, true],
  ['chat_kicked', { chat_id: 'c1' }, true],
  ['chat_leave', { chat_id: 'c1', member: 'me' }, true],
  ['chat_leave', { chat_id: 'c1', member: 'ana' }, false],
])('lists no news of a chat that the user has no more: %s %j', (type, payload, isLost) => {
  hold(
    'notifications',
    { id: 'n1', association: { id: 'c1', chat_id: 'c1' } },
    { id: 'n2', association: { id: 'reply', chat_id: 'c1' } },
    { id: 'n3', association: { id: 'c2', chat_id: 'c2' } },
    { id: 'n4' },
  );
  tell(type, payload);
  expect(read('notifications')!.map(({ id }) => id)).toEqual([...(isLost ? [] : ['n1', 'n2']), 'n3', 'n4']);
});

it('removes a folder with its favourites', () => {
  hold('favorites', { id: 'f1', folder_id: 'd1' }, { id: 'f2', folder_id: 'd2' }, { id: 'f3' });
  hold('favorite_folders', { id: 'd1' }, { id: 'd2' });
  tell('favorite_folder_removed', { id: 'd1' });
  const getLeft = (resource: string) => read(resource)!.flatMap(({ id, removed }) => (removed ? [] : id));
  expect(getLeft('favorites')).toEqual(['f2', 'f3']);
  expect(getLeft('favorite_folders')).toEqual(['d2']);
});
