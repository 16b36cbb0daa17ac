import { root } from '@/frame/root_worker';
import { AjaxService } from '@/core/request';
import { rejectMessage, sendAgain, sendMessage } from '@/domain/messages/actions';
import { startSession } from '@/domain/session/leave';
import { setAuthDetails } from '@/domain/session/session';
import { storage } from '@/platform/storage';
import { startWorkers, store } from '@/store';
import { restoreUnsent } from './unsent';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
jest.mock('@/core/log', () => ({ ...jest.requireActual('@/core/log'), logError: jest.fn() }));
const service = jest.mocked(AjaxService);
startWorkers(root);

const getMessages = () => store.getState().messages.items;
const send = (text: string) => sendMessage({ chat: 'c1', type: 'text', text }).catch(() => undefined);

/** Nothing of the store survives the app's end. */
async function startAgain(userId = 'me') {
  store.dispatch({ type: 'TEAM_CHANGE' });
  store.dispatch({ type: 'TEAM_FETCH_SUCCEEDED', payload: { team: { id: 't1', url: 'acme' } } });
  store.dispatch({ type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user: { id: userId } } });
  await restoreUnsent();
}

beforeEach(async () => {
  localStorage.clear();
  service.mockReset().mockRejectedValue({ status: 0 });
  await startAgain();
});

it('brings back what could not be sent, until it has been sent or dropped', async () => {
  await send('One');
  await send('Two');
  void send('Three'); // on its way when the app ends
  await startAgain();
  expect(getMessages().map(({ text, error }) => [text, error])).toEqual([
    ['Three', true],
    ['Two', true],
    ['One', true],
  ]);

  const [three, two, one] = getMessages();
  service.mockResolvedValue({ data: { data: { id: 'm1' } } });
  await sendMessage(three!.fragment!);
  await rejectMessage(three!.id);
  await rejectMessage(two!.id);
  await startAgain();
  expect(getMessages()).toMatchObject([{ id: one!.id, text: 'One' }]);

  await send('One'); // typed again
  await startAgain();
  expect(getMessages()).toEqual([]);
});

it('brings back no message that the service has after all', async () => {
  await send('Arrived');
  const { created_at } = getMessages()[0]!;
  store.dispatch({ type: 'TEAM_CHANGE' });
  store.dispatch({ type: 'TEAM_FETCH_SUCCEEDED', payload: { team: { id: 't1', url: 'acme' } } });
  store.dispatch({ type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user: { id: 'me' } } });
  const message = { id: 'm1', chat: 'c1', author: 'me', text: 'Arrived', type: 'text', created_at };
  store.dispatch({ type: 'MESSAGE_ADD_SOCKET', payload: { message } });
  await restoreUnsent();
  expect(getMessages().map(({ id }) => id)).toEqual(['m1']);
});

describe('a word that is sent twice', () => {
  const toCopy = (id: string, ageMs = 0) => {
    const created_at = new Date(Date.now() - ageMs).toISOString();
    return { id, chat: 'c1', author: 'me', type: 'text', text: 'No', created_at };
  };
  const fetched = (...messages: object[]) =>
    store.dispatch({ type: 'MESSAGES_FETCH_SUCCEEDED', payload: { chat_id: 'c1', messages } });
  const getIds = () => getMessages().map(({ id, error }) => (error ? 'failed' : id));

  it.each([
    ['after', true],
    ['before', false],
  ])('comes back when the first alone arrives, and the second was sent %s that', async (_case, waits) => {
    const first = toCopy('m1', 1000);
    service.mockResolvedValueOnce({ data: { data: first } });
    const sending = send('No');
    if (waits) await sending;
    await Promise.all([sending, send('No')]);
    await startAgain();
    fetched(first);
    expect(getIds()).toEqual(['failed', 'm1']);
    fetched(toCopy('m2'), first);
    expect(getIds()).toEqual(['m2', 'm1']);
  });

  it('stays once when both answers fail and one has arrived', async () => {
    await Promise.all([send('No'), send('No')]);
    fetched(toCopy('m1'));
    expect(getIds()).toHaveLength(2);
    await startAgain();
    fetched(toCopy('m1'));
    expect(getIds()).toHaveLength(2);
  });
});

it('doesn’t send a message twice whose first try was still on its way when the team was left', async () => {
  const message = { id: 'm1', chat: 'c1', author: 'me', type: 'text', text: 'Slow' };
  const arrived: object[] = [];
  let arrive = () => {};
  const journey = new Promise<void>((resolve) => (arrive = resolve));
  service.mockImplementation(async ({ method }) => {
    if (method === 'get') return { data: { messages: [...arrived] } };
    await journey;
    arrived.push({ ...message, created_at: new Date().toISOString() });
    return { data: { data: arrived.at(-1) } };
  });
  const first = send('Slow');
  await startAgain();
  const again = sendAgain(getMessages()[0]!.id);
  await new Promise((resolve) => setTimeout(resolve));
  arrive();
  await Promise.all([first, again]);
  expect(getMessages().map(({ id }) => id)).toEqual(['m1']);
  expect(service.mock.calls.filter(([{ method }]) => method === 'post')).toHaveLength(1);
});

it('sends it again all the same when the first try hangs', async () => {
  service.mockImplementation(({ method }) =>
    method === 'get' ? Promise.resolve({ data: { messages: [] } }) : new Promise(() => {}),
  );
  void send('Slow');
  await startAgain();
  jest.useFakeTimers();
  void sendAgain(getMessages()[0]!.id);
  await jest.advanceTimersByTimeAsync(60_000);
  jest.useRealTimers();
  expect(service.mock.calls.filter(([{ method }]) => method === 'post')).toHaveLength(2);
});

it('brings it back to nobody else, be it that they sign in over the session', async () => {
  await setAuthDetails({ masterToken: 'mine' });
  await send('Mine');
  await startSession({ masterToken: 'another' });
  await startAgain('other');
  expect(getMessages()).toEqual([]);
  await startSession({ masterToken: 'mine' });
  await startAgain();
  expect(getMessages()).toMatchObject([{ text: 'Mine' }]);
});

it('brings back what an earlier version of the app has kept', async () => {
  const message = { id: 'm0', chat: 'c1', text: 'Of yesterday', type: 'text' };
  await storage.setItem('plenor_unsent_messages', JSON.stringify({ acme_me: { m0: message } }));
  await startAgain();
  expect(getMessages()).toMatchObject([message]);
});
