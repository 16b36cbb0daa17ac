import { root } from '@/frame/root_worker';
import { AjaxService } from '@/core/request';
import { delay } from '@/core/utils';
import { sendStep } from '@/domain/docs/steps';
import { sendMessage } from '@/domain/messages/actions';
import { confirm } from '@/platform/confirm';
import { startWorkers, store } from '@/store';
import { mayChangeAccount, mayLeave } from './may_leave';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
jest.mock('@/core/log', () => ({ ...jest.requireActual('@/core/log'), logError: jest.fn() }));
jest.mock('@/platform/confirm', () => ({ confirm: jest.fn(async () => false) }));
const service = jest.mocked(AjaxService);
startWorkers(root);

const send = (text: string) => sendMessage({ chat: 'c1', type: 'text', text }).catch(() => undefined);
const enter = (url: string) => {
  store.dispatch({ type: 'TEAM_CHANGE' });
  store.dispatch({ type: 'TEAM_FETCH_SUCCEEDED', payload: { team: { id: url, url } } });
  store.dispatch({ type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user: { id: 'me' } } });
};

async function ask(may = mayLeave): Promise<boolean> {
  const answer = may();
  await jest.runAllTimersAsync();
  return answer;
}

beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  localStorage.clear();
  enter('acme');
});
afterEach(() => jest.useRealTimers());

it.each<[string, () => unknown]>([
  ['a message', () => send('Soon there')],
  ["a doc's text", () => sendStep('d1', 'Soon there', '')],
])('lets %s arrive that is on its way, and then asks nothing', async (_case, write) => {
  const answer = { data: { success: true, data: { id: 'm1' } } };
  service.mockReturnValue(delay(1000).then(() => answer));
  void write();
  expect(await ask()).toBe(true);
  expect(confirm).not.toHaveBeenCalled();
});

it('asks before a message is lost that could not be sent, be it in another team', async () => {
  service.mockRejectedValue({ status: 0 });
  await send('Not yet');
  enter('globex');
  expect(await ask()).toBe(false);
  jest.mocked(confirm).mockResolvedValueOnce(true);
  expect(await ask()).toBe(true);
});

it('asks whoever changes the account only about files, since texts wait for their writer', async () => {
  service.mockRejectedValue({ status: 0 });
  await send('Not yet');
  expect(await ask(mayChangeAccount)).toBe(true);
  expect(confirm).not.toHaveBeenCalled();
  const files = [{ uri: 'blob:1', name: 'plan.pdf', type: 'application/pdf' }];
  await sendMessage({ chat: 'c1', type: 'text', files }).catch(() => undefined);
  expect(await ask(mayChangeAccount)).toBe(false);
});

it('asks when something takes too long', async () => {
  service.mockReturnValue(new Promise(() => {}));
  sendStep('d2', 'Never there', '');
  expect(await ask()).toBe(false);
});
