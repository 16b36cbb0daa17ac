import { root } from '@/frame/root_worker';
import { AjaxService } from '@/core/request';
import { startWorkers, store } from '@/store';
import { createRecursionRule, updateRecursionRule } from './recursion_rules';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
jest.mock('@/core/log', () => ({ ...jest.requireActual('@/core/log'), logError: jest.fn() }));
const service = jest.mocked(AjaxService);
startWorkers(root);

const getRules = () => store.getState().recursionRules.items;

beforeEach(() => {
  service.mockReset();
  store.dispatch({ type: 'RESET_STORE' });
  const user = { id: 'me', tz_offset: -120, tz_iana: 'Europe/Athens' };
  store.dispatch({ type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user } });
});

it("creates a rule on the user's clock, and changes only what is given", async () => {
  service.mockResolvedValue({ data: { id: 'r1' } });
  const created = createRecursionRule({ id: 'mine', source_task: 't1', tz_offset: 0, till: '2030-01-01' });
  expect(getRules()).toMatchObject([{ type: 'date', tz_offset: -120, tz_iana: 'Europe/Athens' }]);
  await created;
  expect(getRules()).toMatchObject([{ id: 'r1', source_task: 't1' }]);

  await updateRecursionRule('r1', { till: null });
  expect(service).toHaveBeenLastCalledWith(
    expect.objectContaining({
      method: 'put',
      url: 'rules/r1',
      data: expect.objectContaining({ till: null }),
    }),
    undefined,
    undefined,
  );
  expect(getRules()).toMatchObject([{ id: 'r1', till: null, source_task: 't1', tz_offset: -120 }]);
});

it('takes a refused rule back', async () => {
  service.mockRejectedValue(new Error('No'));
  await expect(createRecursionRule({ source_task: 't1' })).rejects.toThrow('No');
  expect(getRules()).toEqual([]);
});
