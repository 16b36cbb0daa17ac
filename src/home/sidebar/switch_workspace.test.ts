import { root } from '@/frame/root_worker';
import { readLoginDetails, saveAuth } from '@/domain/session/session';
import { type Alert, subscribeToAlerts } from '@/core/alerts';
import { AjaxService } from '@/core/request';
import { startWorkers, store } from '@/store';
import { switchWorkspace } from './switch_workspace';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
jest.mock('@/navigation/openers', () => ({ showOverlay: jest.fn(), navigateToMyTasks: jest.fn() }));
jest.mock('@/navigation/layouts', () => ({ appLoading: jest.fn() }));
const service = jest.mocked(AjaxService);
startWorkers(root);

const session = { masterToken: 'mine', teamToken: 'mine at acme', teamUrl: 'acme' };
const alerts: Alert[] = [];
subscribeToAlerts((alert) => alerts.push(alert));

beforeEach(async () => {
  jest.useFakeTimers();
  alerts.length = 0;
  service.mockReset();
  await saveAuth(session, true);
});
afterEach(() => jest.useRealTimers());

it('enters a workspace of a linked account as that account', async () => {
  const team_tokens = [
    { token: 'other', team: { url: 'other' } },
    { token: 'hers at globex', team: { url: 'globex' } },
  ];
  service.mockResolvedValue({ data: { team_tokens } });
  const sessions: unknown[] = [];
  const stop = store.subscribe(() => sessions.push(store.getState().auth));
  const switched = switchWorkspace('globex', 'hers');
  await jest.runAllTimersAsync();
  await switched;
  stop();

  expect(service).toHaveBeenCalledWith(expect.objectContaining({ url: 'auth/tokens' }), true, 'hers');
  const expected = { masterToken: 'hers', teamToken: 'hers at globex', teamUrl: 'globex' };
  // Nothing in between: whoever asks for access with half of a session is signed out.
  expect([...new Set(sessions)]).toEqual([session, expected]);
  expect(await readLoginDetails()).toEqual(expected);
});

it.each([
  ['the account is no member any more', () => service.mockResolvedValue({ data: { team_tokens: [] } })],
  ["the account's token no longer counts", () => service.mockRejectedValue(new Error('No'))],
])('stays where it is, and says so, when %s', async (_case, answer) => {
  answer();
  await switchWorkspace('globex', 'hers');
  expect(store.getState().auth).toEqual(session);
  expect(alerts).toHaveLength(1);
});
