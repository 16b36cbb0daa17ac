import { subscribeToAlerts } from '@/core/alerts';
import { AjaxService } from '@/core/request';
import { store } from '@/store';
import { confirmStep, resendSteps, sendStep, whenSent } from './steps';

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
  ['a', 'b', 'c'].forEach((changes) => sendStep('d1', changes, null, jest.fn()));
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
  const id = sendStep('d2', 'a', null, jest.fn());
  sendStep('d2', 'b', null, jest.fn());
  confirmStep('d2', id);
  await jest.advanceTimersByTimeAsync(0);
  expect(getPosted()).toEqual(['a', 'b']);
  resendSteps('d2');
  await whenSent('d2');
  expect(getPosted()).toEqual(['a', 'b', 'b']);
});

it('tells of a refused step, and sends it no more', async () => {
  service.mockResolvedValueOnce({ data: {} }).mockRejectedValueOnce({ status: 500 });
  const onRefused = jest.fn();
  ['a', 'b', 'c'].forEach((changes) => sendStep('d3', changes, null, onRefused));
  await whenSent('d3');
  expect(getPosted()).toEqual(['a', 'b', 'c']);
  expect(onRefused).toHaveBeenCalledTimes(1);
});

it('sends nothing in another team', async () => {
  service.mockRejectedValueOnce(lost);
  sendStep('d4', 'a', null, jest.fn());
  await jest.advanceTimersByTimeAsync(0);
  store.dispatch({ type: 'TEAM_CHANGE' });
  sendStep('d4', 'b', null, jest.fn());
  await jest.advanceTimersByTimeAsync(10_000);
  expect(getPosted()).toEqual(['a', 'b']);
});
