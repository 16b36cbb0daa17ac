import { subscribeToAlerts } from '@/core/alerts';
import { AjaxService } from '@/core/request';
import { createHub } from '@/realtime/events/hub';
import { socketListeners } from '@/realtime/events/listeners';
import { store } from '@/store';
import { hasRefusedSteps } from './selectors';
import { confirmStep, noteText, resendSteps, sendStep, whenSent } from './steps';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
const service = jest.mocked(AjaxService);

const taken = { data: { success: true } };
const lost = { status: 0 };
const never = new Promise<never>(() => {});
const getPosted = () => service.mock.calls.map(([{ data }]) => (data as any).changes);
const getIds = () => service.mock.calls.map(([{ data }]) => (data as any).changes_id);

beforeEach(() => {
  service.mockReset().mockResolvedValue(taken);
  jest.useFakeTimers();
});
afterEach(() => jest.useRealTimers());

it('sends one step after the other, and a lost one again under its own id', async () => {
  const alerts: string[] = [];
  const stop = subscribeToAlerts(({ text }) => alerts.push(text));
  service.mockRejectedValueOnce(lost).mockRejectedValueOnce({ status: 503 });
  ['a', 'b', 'c'].forEach((changes) => sendStep('d1', changes, null));
  const sent = whenSent('d1');
  expect(getPosted()).toEqual(['a']);
  await jest.advanceTimersByTimeAsync(10_000);
  await sent;
  expect(getPosted()).toEqual(['a', 'a', 'a', 'b', 'c']);
  expect(new Set(getIds()).size).toBe(3);
  expect(alerts).toHaveLength(1);
  stop();
});

it('goes on without the answer once the service has told of the step, or the connection is back', async () => {
  service.mockReturnValueOnce(never).mockReturnValueOnce(never);
  const id = sendStep('d2', 'a', null);
  sendStep('d2', 'b', null);
  confirmStep('d2', id);
  await jest.advanceTimersByTimeAsync(0);
  expect(getPosted()).toEqual(['a', 'b']);
  resendSteps('d2');
  await whenSent('d2');
  expect(getPosted()).toEqual(['a', 'b', 'b']);
});

it.each([408, 429, 500, 501])('sends a step again that the service answers with %i', async (status) => {
  service.mockRejectedValueOnce({ status }).mockRejectedValueOnce({ status });
  ['a', 'b'].forEach((changes) => sendStep('d3', changes, null));
  await jest.advanceTimersByTimeAsync(10_000);
  await whenSent('d3');
  expect(getPosted()).toEqual(['a', 'a', 'a', 'b']);
});

/** All that goes out: steps by what they change, and notes by their text. */
const getSent = () =>
  service.mock.calls.map(([{ data }]) => (data as any)?.changes ?? (data as any)?.content).filter(Boolean);

it.each<[string, () => void, string[]]>([
  ['says no to one', () => service.mockResolvedValueOnce({ data: {} }), ['a']],
  ['allows it no more', () => service.mockRejectedValueOnce({ status: 403 }), ['a']],
  [
    'fails at one for a minute',
    () => {
      for (let tries = 0; tries < 8; tries += 1) service.mockRejectedValueOnce({ status: 500 });
    },
    Array(8).fill('a'),
  ],
])(
  'makes a note of the text when the service %s, and sends no step that builds on it',
  async (_, refuse, tries) => {
    refuse();
    const alerts: string[] = [];
    const stop = subscribeToAlerts(({ text }) => alerts.push(text));
    store.dispatch({ type: 'DOC_ADD_SOCKET', payload: { doc: { id: 'd5', name: 'Plan' } } });
    ['a', 'b'].forEach((changes) => sendStep('d5', changes, null));
    noteText('d5', 'ab');
    await jest.advanceTimersByTimeAsync(70_000);
    await whenSent('d5');
    expect(getSent()).toEqual([...tries, 'ab']);
    expect(alerts.at(-1)).toMatch(/last wrote in “Plan” could not be saved there. It is in your notes/);
    expect(hasRefusedSteps(store.getState().docs.items.find(({ id }) => id === 'd5'))).toBe(true);
    stop();
  },
);

it('makes a note of what the service has taken but could not apply', async () => {
  const text = 'all of it';
  store.dispatch({ type: 'DOC_ADD_SOCKET', payload: { doc: { id: 'd6', name: 'Plan', content: text } } });
  sendStep('d6', 'a', null);
  await whenSent('d6');
  createHub(socketListeners).emit({ type: 'doc_change_error', payload: { id: 'd6' } });
  await jest.advanceTimersByTimeAsync(1000);
  expect(getSent()).toEqual(['a', text]);
});

it('sends nothing in another team', async () => {
  service.mockRejectedValueOnce(lost);
  sendStep('d4', 'a', null);
  await jest.advanceTimersByTimeAsync(0);
  store.dispatch({ type: 'TEAM_CHANGE' });
  sendStep('d4', 'b', null);
  await jest.advanceTimersByTimeAsync(10_000);
  expect(getPosted()).toEqual(['a', 'b']);
});
