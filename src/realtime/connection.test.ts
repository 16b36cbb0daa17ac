import { getCurrentUserEvents } from '@/api/users';
import { store } from '@/store';
import { createConnection } from './connection';

interface FakeSocket {
  token: string;
  connected: boolean;
  /** false: it looks open, but nothing comes through */
  answers: boolean;
  sent: string[];
  /** what the service or the network does */
  fire(name: string, data?: unknown): void;
}
const mockSockets: FakeSocket[] = [];

jest.mock('socket.io-client', () => ({
  io(_host: string, { query }: any) {
    const handlers: Record<string, (data: unknown) => void> = {};
    const socket = {
      token: query.team_token,
      connected: false,
      active: true,
      answers: true,
      sent: [] as string[],
      on: (name: string, handler: (data: unknown) => void) => void (handlers[name] = handler),
      off: () => Object.keys(handlers).forEach((name) => delete handlers[name]),
      emit(name: string) {
        socket.sent.push(name);
        if (name === 'ping' && socket.answers) setTimeout(() => socket.fire('event', { type: 'pong' }), 10);
      },
      disconnect: () => Object.assign(socket, { connected: false, active: false }),
      fire(name: string, data?: unknown) {
        if (name === 'connect') socket.connected = true;
        handlers[name]?.(data);
      },
    };
    mockSockets.push(socket);
    return socket;
  },
}));
jest.mock('@/api/users', () => ({ getCurrentUserEvents: jest.fn() }));
jest.mock('@/core/service_calls', () => ({ remoteLog() {} }));

const SECOND = 1000;
const START = 1_000_000;
const askEvents = jest.mocked(getCurrentUserEvents);
/** Seconds after the start of the test from which on each catch-up asked. */
const asked = () => askEvents.mock.calls.map(([{ from }]) => Math.round((Number(from) - START) / SECOND));
const wait = (seconds: number) => jest.advanceTimersByTimeAsync(seconds * SECOND);
const last = () => mockSockets.at(-1)!;
const open = () => mockSockets.filter(({ connected }) => connected);
const dispatch = jest.spyOn(store, 'dispatch');
const marks = () => dispatch.mock.calls.filter(([{ type }]) => type === 'MARK_ALL_FOR_REFETCH').length;

const makeToken = (team_id: string) => `x.${btoa(JSON.stringify({ team_id }))}.x`;
const enter = (teamToken: string) =>
  store.dispatch({ type: 'AUTH_DETAILS_SET_REQUESTED', payload: { teamToken } });
function loadTeam(id: string) {
  store.dispatch({ type: 'TEAM_FETCH_SUCCEEDED', payload: { team: { id } } });
  store.dispatch({ type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user: { id: 'me' } } });
}

let connection: ReturnType<typeof createConnection>;

/** The team has been open for half a minute when each test begins. */
beforeEach(async () => {
  jest.useFakeTimers({ now: START - 30 * SECOND });
  mockSockets.length = 0;
  dispatch.mockClear();
  askEvents.mockReset().mockResolvedValue({ events: [], hasMore: false });
  const teamToken = makeToken('first');
  enter(teamToken);
  loadTeam('first');
  connection = createConnection();
  connection.connect({ host: 'http://service', teamToken });
  await wait(0);
  last().fire('connect');
  await wait(30);
  last().fire('event', { type: 'pong' });
  last().sent.length = 0;
  askEvents.mockClear();
});

// The store tells its listeners after a moment, which is to come in the time of the same test.
afterEach(() => wait(1));

it('joins the team and the open rooms on each connection, and tells of it', () => {
  const joined = jest.fn();
  connection.socketEmitter.on('room_joined', joined);
  connection.connectToRoom('document', 'open');
  connection.connectToRoom('document', 'closed');
  connection.disconnectFromRoom('document', 'closed');
  expect(last().sent).toEqual(['join_document', 'join_document', 'leave_document']);
  last().sent.length = 0;
  joined.mockClear();

  last().fire('connect');
  expect(last().sent).toEqual(['join_team', 'join_document', 'ping']);
  expect(joined.mock.calls.map(([event]) => event)).toEqual([{ type: 'document', id: 'open' }]);
});

it('hands on empty lists that the service writes as null, but no step of a doc otherwise than it came', () => {
  const heard = jest.fn();
  for (const type of ['message_added', 'doc_change']) connection.socketEmitter.on(type, heard);
  const message = { id: 'm1', attachments: null, text: null };
  const step = { id: 'd1', changes: [{ attrs: { hidden: null } }] };
  last().fire('event', { type: 'message_added', payload: message });
  last().fire('event', { type: 'doc_change', payload: JSON.parse(JSON.stringify(step)) });
  expect(heard.mock.calls.map(([event]) => event)).toEqual([{ ...message, attachments: [] }, step]);
});

it('leaves a room with the last screen that is in it', () => {
  connection.connectToRoom('document', 'd1');
  connection.connectToRoom('document', 'd1');
  connection.disconnectFromRoom('document', 'd1');
  expect(last().sent).toEqual(['join_document']);
  connection.disconnectFromRoom('document', 'd1');
  expect(last().sent.at(-1)).toBe('leave_document');
});

it('opens a new connection when the service stops answering', async () => {
  await wait(59);
  last().answers = false;
  await wait(1);
  expect(mockSockets).toHaveLength(1);
  await wait(10);
  expect(mockSockets).toHaveLength(2);
  last().fire('connect');
  expect(open()).toEqual([last()]);
  await wait(1);
  expect(asked()).toEqual([27]);
});

it('rests in the background, and tries at once when the app or the network is back', async () => {
  await wait(10);
  connection.suspend();
  expect(open()).toEqual([]);
  await wait(100);
  connection.resume();
  expect(mockSockets).toHaveLength(2);
  last().fire('connect');
  await wait(2);
  expect(asked()).toEqual([-3]);

  last().connected = false; // and the next try would come in half a minute
  connection.resume();
  expect(mockSockets).toHaveLength(3);
});

it('catches up from when a team was entered: some lists are read before it connects', async () => {
  const teamToken = makeToken('next');
  enter(teamToken);
  await wait(4);
  connection.connect({ host: 'http://service', teamToken });
  await wait(7);
  last().fire('connect');
  await wait(2);
  expect(asked()).toEqual([-3]);
});

it('asks what was missed once the socket brings all that is new', async () => {
  await wait(1);
  last().answers = false;
  last().fire('connect');
  await wait(5);
  expect(askEvents).not.toHaveBeenCalled();
  last().fire('event', { type: 'pong' });
  await wait(1);
  expect(asked()).toEqual([-3]);
});

it('keeps what comes before the team is known', async () => {
  const tell = (id: string) => ({ type: 'task_edited', payload: { id }, team_id: 'first' });
  askEvents.mockResolvedValue({ events: [tell('missed')], hasMore: false });
  store.dispatch({ type: 'TEAM_CHANGE' });
  last().fire('connect');
  last().fire('event', tell('live'));
  await wait(3);
  loadTeam('first');
  await wait(3);
  const changes = dispatch.mock.calls.filter(([{ type }]) => type === 'TASK_UPDATE_SOCKET');
  expect(changes.map(([{ payload }]) => payload.taskId)).toEqual(['missed', 'live']);
});

it('keeps one connection when the app comes and goes and the session changes', async () => {
  const getActive = () => mockSockets.filter(({ active }: any) => active).map(({ token }) => token);
  connection.suspend();
  connection.resume();
  connection.suspend();
  await wait(5);
  expect(getActive()).toEqual([]);

  connection.resume();
  connection.connect({ host: 'http://service', teamToken: 'newer' });
  await wait(5);
  expect(getActive()).toEqual(['newer']);
  connection.connect();
  expect(getActive()).toEqual([]);
});

it('tells what comes late from what comes now', async () => {
  const payload = { id: 's1', task: 't1' };
  askEvents.mockResolvedValue({ events: [{ type: 'task_added', payload }], hasMore: false });
  last().fire('connect');
  await wait(1.5);
  last().fire('event', { type: 'task_added', payload: { id: 's2', task: 't1' } });
  await wait(1);
  const additions = dispatch.mock.calls.filter(([{ type }]) => type === 'TASK_ADD_SOCKET');
  expect(additions.map(([{ payload: added }]) => [added.task.id, added.uncounted])).toEqual([
    ['s1', true],
    ['s2', undefined],
  ]);
});

it('notices that the device has slept', async () => {
  await wait(5);
  last().fire('event', { type: 'pong' });
  jest.setSystemTime(START + 500 * SECOND);
  await wait(25);
  expect(asked()).toEqual([2]);
});

it('marks all as stale when a catch-up fails, and lets the next one begin where it began', async () => {
  askEvents.mockRejectedValue(new Error('Network Error'));
  last().fire('connect');
  await wait(90);
  expect(marks()).toBe(0);
  await wait(0.1); // until the service has answered over the socket
  expect(marks()).toBe(1);
  expect(asked()).toEqual(Array(10).fill(-3));

  askEvents.mockClear().mockResolvedValue({ events: [], hasMore: false });
  for (const _try of [1, 2]) {
    last().fire('event', { type: 'pong' });
    last().fire('connect');
    await wait(2);
  }
  expect(asked()).toEqual([-3, 89]);
  expect(marks()).toBe(2);
});

it('doesn’t hold back what happens now for long when a catch-up hangs, and asks again', async () => {
  const changes = () => dispatch.mock.calls.filter(([{ type }]) => type === 'TASK_UPDATE_SOCKET').length;
  askEvents.mockReturnValueOnce(new Promise(() => {}));
  last().fire('connect');
  await wait(1);
  last().fire('event', { type: 'task_edited', payload: { id: 't1' } });
  await wait(1);
  expect(changes()).toBe(0);
  await wait(4);
  expect(changes()).toBe(1);

  askEvents.mockResolvedValue({ events: [{ type: 'task_edited', payload: { id: 't2' } }], hasMore: false });
  await wait(30);
  expect(asked()).toEqual([-3, -3]);
  expect(changes()).toBe(2);
  expect(marks()).toBe(1); // newer events have overtaken the missed one
});

it('leaves all as it is while the user is offline', async () => {
  connection.suspend();
  askEvents.mockRejectedValue(new Error('Network Error'));
  connection.resume();
  await wait(100);
  askEvents.mockResolvedValue({ events: [], hasMore: false });
  last().fire('connect');
  await wait(2);
  expect(asked().at(-1)).toBe(-3);
  expect(marks()).toBe(0);
});

it('asks no more after a refusal, nor after the user has left', async () => {
  askEvents.mockRejectedValueOnce({ response: { data: { message: 'Unauthorized' } } });
  last().fire('connect');
  await wait(60);
  expect(askEvents).toHaveBeenCalledTimes(1);

  askEvents.mockRejectedValue(new Error('Network Error'));
  last().fire('connect');
  await wait(1);
  connection.end();
  await wait(60);
  expect(askEvents).toHaveBeenCalledTimes(2);
  expect(mockSockets.some(({ connected }) => connected)).toBe(false);
});

it('lets what failed while the service was away be asked for again', () => {
  store.dispatch({ type: 'MILESTONES_FETCH_FAILED', payload: { projectId: 'p1' } });
  last().fire('connect');
  expect(store.getState().milestones.fetchInfo.project.p1!.fetched).toBe(false);
});
