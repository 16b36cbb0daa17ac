import { act, renderHook, waitFor } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { AjaxService } from '@/core/request';
import { clearQueryCache, default as QueryProvider } from '@/cache/client';
import { createHub } from '@/realtime/events/hub';
import { socketListeners } from '@/realtime/events/listeners';
import { store } from '@/store';
import {
  getReach,
  usePaginatedFilteredNotifications,
  useReadNotificationsMutation,
  useTeamsNotificationsCount,
  useUnreadDocNotificationsByAssociationId,
  useUnreadFilteredNotifications,
  useUnreadNotificationsByAssociationId,
  useUnreadNotificationsQuery,
  useUnreadTaskNotificationsByAssociationId,
} from '@/domain/notifications';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
const service = jest.mocked(AjaxService);
const hub = createHub(socketListeners);

const wrapper = ({ children }: { children: ReactNode }) => (
  <Provider store={store}>
    <QueryProvider>{children}</QueryProvider>
  </Provider>
);

const make = (id: string, association: object = {}, fields: object = {}) => ({
  id,
  type: 'task',
  action: 'assign',
  is_read: false,
  association,
  ...fields,
});
const TASKS = { task: ['assign'] };
const ids = (items?: readonly { id: string }[]) => items?.map(({ id }) => id).join(' ');
const tell = (type: string, payload: object) => act(() => void hub.emit({ type, payload }));

beforeEach(() => {
  clearQueryCache();
  service.mockReset();
});

const answerUnread = (...items: object[]) =>
  service.mockResolvedValueOnce({ data: { items, hasMore: false } });

it('brings the unread ones up to date, but not over what has changed meanwhile', async () => {
  answerUnread(make('a'), make('b'), make('c'));
  const { result } = renderHook(() => useUnreadNotificationsQuery(), { wrapper });
  await waitFor(() => expect(result.current.data).toHaveLength(3));

  let answer: (value: { data: unknown }) => void = () => {};
  service.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  act(() => void result.current.refetch());
  tell('new_notification', make('new'));
  tell('notification_read', { ids: ['b'] });
  tell('notification_remove', { ids: ['c'] });
  answer({ data: { items: [make('b'), make('c'), make('d')], hasMore: false } });
  await waitFor(() => expect(ids(result.current.data)).toBe('b d a new'));
  expect(result.current.data!.filter((item) => item.is_read).map(({ id }) => id)).toEqual(['b', 'a']);
});

it('chooses from one fetch for all badges, and gives the same list while it holds the same', async () => {
  answerUnread(
    make('own', { id: 't1' }),
    make('below', { id: 't2', task_id: 't1' }),
    make('message', { id: 'm1', chat_id: 'c1', message_id: 'm1' }, { type: 'message', action: 'tag' }),
    make('page', { id: 'd2', parent_doc_id: 'd1' }, { type: 'document', action: 'comment' }),
  );
  const mentions = { message: ['tag'] };
  const { result } = renderHook(
    () => ({
      task: useUnreadTaskNotificationsByAssociationId('t1').data,
      chat: useUnreadNotificationsByAssociationId('c1').data,
      doc: useUnreadDocNotificationsByAssociationId('d1').data,
      mentions: useUnreadFilteredNotifications(mentions).data,
      none: useUnreadFilteredNotifications({}).data,
    }),
    { wrapper },
  );
  await waitFor(() => expect(ids(result.current.task)).toBe('own below'));
  const { task, chat, doc, none } = result.current;
  expect([chat, doc, result.current.mentions, none].map(ids)).toEqual(['message', 'page', 'message', '']);
  expect(service).toHaveBeenCalledTimes(1);

  tell('new_notification', make('other', { id: 't9' }));
  tell('notification_read', { ids: ['message'] });
  await waitFor(() => expect(result.current.chat).toEqual([]));
  expect(result.current.task).toBe(task);
  expect(result.current.doc).toBe(doc);
});

it('marks as read at once, and as unread again when the service refuses', async () => {
  answerUnread(make('a'), make('b'));
  const { result } = renderHook(
    () => ({ read: useReadNotificationsMutation(), unread: useUnreadFilteredNotifications(TASKS).data }),
    { wrapper },
  );
  await waitFor(() => expect(ids(result.current.unread)).toBe('a b'));
  let refuse: (error: Error) => void = () => {};
  service.mockReturnValueOnce(new Promise((_resolve, reject) => (refuse = reject)));
  act(() => result.current.read.mutate(['a']));
  await waitFor(() => expect(ids(result.current.unread)).toBe('b'));
  refuse(new Error('refused'));
  await waitFor(() => expect(ids(result.current.unread)).toBe('a b'));
});

it('shows pages newest first, and says when there are no more', async () => {
  const at = (id: string, created_at: string) => make(id, {}, { created_at, is_read: true });
  service.mockImplementation(async ({ params }) => ({
    data:
      (params as { offset: number }).offset === 0
        ? { notifications: [at('b', '2024-05-02'), at('a', '2024-05-01')], hasMore: true }
        : { notifications: [at('a', '2024-05-01'), at('c', '2024-05-03')], hasMore: false },
  }));
  const { result, rerender } = renderHook(({ offset }) => usePaginatedFilteredNotifications(TASKS, offset), {
    wrapper,
    initialProps: { offset: 0 },
  });
  await waitFor(() => expect(ids(result.current.data)).toBe('b a'));
  expect(result.current.hasMore).toBe(true);
  const [older] = result.current.data!;
  rerender({ offset: 100 });
  expect(result.current).toMatchObject({ hasMore: true, data: [{ id: 'b' }, { id: 'a' }] });
  await waitFor(() => expect(ids(result.current.data)).toBe('c b a'));
  // Only then do the rows that were there stay as they are.
  expect(result.current.data![1]).toBe(older);
  expect(result.current.hasMore).toBe(false);
  expect(service.mock.calls[1]![0].params).toMatchObject({ limit: 100, filters: '{"task":["assign"]}' });
});

it('goes on to the page that brings what is wanted, and keeps those between', async () => {
  service.mockImplementation(async ({ params }) => {
    const { offset } = params as { offset: number };
    return { data: { notifications: [make(`n${offset / 100}`, {}, { is_read: true })], hasMore: true } };
  });
  const { result, rerender } = renderHook(
    ({ offset }) => usePaginatedFilteredNotifications(TASKS, offset, ({ id }) => id === 'n3'),
    { wrapper, initialProps: { offset: 0 } },
  );
  await waitFor(() => expect(ids(result.current.data)).toBe('n0'));
  rerender({ offset: 100 });
  await waitFor(() => expect(ids(result.current.data)).toBe('n0 n1 n2 n3'));
  expect(getReach()).toEqual({ offset: 100, end: 400 });
});

it('follows the count of each team', async () => {
  service.mockResolvedValueOnce({ data: [{ id: 't1', count: 2 }] });
  const { result } = renderHook(() => useTeamsNotificationsCount(), { wrapper });
  await waitFor(() => expect(result.current.data).toHaveLength(1));
  tell('notifications_count_updated', { team_id: 't1', count: 0 });
  tell('notifications_count_updated', { team_id: 't2', count: 5 });
  await waitFor(() =>
    expect(result.current.data).toEqual([
      { id: 't1', count: 0 },
      { id: 't2', count: 5 },
    ]),
  );
});
