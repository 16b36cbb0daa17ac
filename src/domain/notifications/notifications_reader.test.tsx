import { act, render } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { AppStateContext } from '@/domain/app_state';
import { AjaxService } from '@/core/request';
import { clearQueryCache, default as QueryProvider } from '@/cache/client';
import { ShownIdContext } from '@/navigation/shown_component';
import { store } from '@/store';
import { NotificationsReader, type NotificationsReaderProps } from './notifications_reader';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
const service = jest.mocked(AjaxService);

const UNREAD = [
  { id: 'assigned', type: 'task', action: 'assign', project: { id: 'p1' }, association: { id: 't1' } },
  { id: 'comment', type: 'task', action: 'comment', association: { id: 't1', comment_id: 'c1' } },
  {
    id: 'chat',
    type: 'message',
    action: 'create',
    association: { id: 'x', chat_id: 't1', message_id: 'm1' },
  },
];
let refuses = false;

let times: number[] = [];

/** The ids of each request that has marked something as read. */
const getRequests = () =>
  service.mock.calls.flatMap(([{ url, data }]) =>
    url === 'notifications/read' ? (data as { notifications_ids: string[] }).notifications_ids.join() : [],
  );
const wait = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

function makePage(props: NotificationsReaderProps, appState = 'active', isConnected = true): ReactNode {
  const device = { appState, isConnected, isConnecting: false, orientation: 'portrait' as const };
  return (
    <Provider store={store}>
      <QueryProvider>
        <AppStateContext value={device}>
          <NotificationsReader {...props} />
        </AppStateContext>
      </QueryProvider>
    </Provider>
  );
}

beforeEach(() => {
  jest.useFakeTimers();
  clearQueryCache();
  refuses = false;
  times = [];
  service.mockReset().mockImplementation(async ({ url }) => {
    if (url === 'notifications/read') times.push(Date.now());
    if (url === 'notifications/read' && refuses) throw new Error('No');
    return { data: { items: UNREAD, hasMore: false } };
  });
});
afterEach(() => jest.useRealTimers());

it.each<[string, NotificationsReaderProps, string[]]>([
  ['all about a record', { associationId: 't1' }, ['assigned,comment,chat']],
  ['what is not said there', { nonMessagesAssociationId: 't1' }, ['assigned']],
  ['one type of a project', { projectId: 'p1', type: 'task', action: 'comment' }, ['assigned']],
  ['the messages on screen', { messageIds: ['m1'] }, ['chat']],
  ['exactly the given ones, even none', { notificationIds: [], associationId: 't1' }, []],
  ['nothing while it is off', { associationId: 't1', enabled: false }, []],
])('marks as read: %s', async (_case, props, requests) => {
  render(makePage(props));
  await wait(100);
  expect(getRequests()).toEqual(requests);
});

it('waits until the user can see the screen', async () => {
  const { rerender } = render(makePage({ associationId: 't1' }, 'background'));
  await wait(100);
  rerender(makePage({ associationId: 't1' }, 'active', false));
  await wait(100);
  expect(getRequests()).toEqual([]);
  rerender(makePage({ associationId: 't1' }));
  await wait(100);
  expect(getRequests()).toHaveLength(1);
});

it('tells the service once, though the notifications still come as unread', async () => {
  const { rerender } = render(makePage({ notificationIds: ['a'] }));
  await wait(100);
  rerender(makePage({ notificationIds: ['a', 'b'] }));
  await wait(100);
  rerender(makePage({ notificationIds: ['a'] }));
  await wait(100);
  expect(getRequests()).toEqual(['a', 'b']);
});

it('waits longer after each failure', async () => {
  const waitSeconds = async (seconds: number) => {
    for (let second = 0; second < seconds; second += 1) await wait(1000);
  };
  refuses = true;
  render(makePage({ associationId: 't1' }));
  await waitSeconds(40);
  const pauses = times.slice(1).map((time, index) => Math.round((time - times[index]!) / 1000));
  expect(pauses.length).toBeGreaterThan(2);
  expect(pauses).toEqual([...new Set(pauses)].sort((a, b) => a - b));

  refuses = false;
  await waitSeconds(60);
  expect(times).toHaveLength(pauses.length + 2);
});

it('marks nothing as read on a screen that another one covers', async () => {
  const page = makePage({ associationId: 't1' });
  const { rerender } = render(<ShownIdContext value="covered">{page}</ShownIdContext>);
  await wait(500);
  expect(getRequests()).toEqual([]);
  rerender(<ShownIdContext value={undefined}>{page}</ShownIdContext>);
  await wait(500);
  expect(getRequests()).toEqual(['assigned,comment,chat']);
});
