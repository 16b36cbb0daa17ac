import { act, renderHook, waitFor } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { root } from '@/frame/root_worker';
import { AjaxService } from '@/core/request';
import { useMilestones } from '@/domain/milestones/hooks';
import { useIsDependant, useTask } from '@/domain/tasks/hooks';
import { startWorkers, store } from '@/store';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
jest.mock('@/core/log', () => ({ ...jest.requireActual('@/core/log'), logError: jest.fn() }));
const service = jest.mocked(AjaxService);
startWorkers(root);

const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>;
const answer = (records: Record<string, object>) =>
  service.mockImplementation(({ url }) =>
    records[url] ? Promise.resolve({ data: records[url] }) : Promise.reject(new Error(`No ${url}`)),
  );
const getUrls = () => service.mock.calls.map(([{ url }]) => url);

beforeEach(() => {
  service.mockReset();
  store.dispatch({ type: 'RESET_STORE' });
});

it('fetches a missing task once, however many ask for it', async () => {
  answer({ 'tasks/t1': { id: 't1', name: 'Paint' } });
  const { result } = renderHook(() => [useTask('t1'), useTask('t1'), useTask('temp-1'), useTask(null)], {
    wrapper,
  });
  await waitFor(() => expect(result.current[1]?.name).toBe('Paint'));
  expect(result.current.slice(2)).toEqual([undefined, null]);
  expect(getUrls()).toEqual(['tasks/t1']);
});

it('does not ask again for a task that could not be loaded', async () => {
  answer({});
  const { result } = renderHook(() => useTask('t1'), { wrapper });
  await waitFor(() => expect(result.current?.error).toBe(true));
  expect(getUrls()).toEqual(['tasks/t1']);
});

describe('a task that depends on others', () => {
  const counts = (total: number, completed: number) => ({ statistic: { total, completed, overdue: 0 } });
  const byTask = (id: string) => [true, { type: 'task', id }];

  beforeEach(() => {
    const tasks = [{ id: 'open' }, { id: 'done', completed: true }];
    const milestones = [
      { id: 'm1', dependency: 'm1 open', ...counts(1, 0) },
      { id: 'm1 open', ...counts(3, 1) },
      { id: 'm2', dependency: 'm2 done', ...counts(1, 0) },
      { id: 'm2 done', ...counts(3, 3) },
    ];
    store.dispatch({ type: 'TASKS_FETCH_SUCCEEDED', payload: { tasks } });
    store.dispatch({ type: 'MILESTONES_FETCH_SUCCEEDED', payload: { projectId: 'p1', milestones } });
    store.dispatch({ type: 'TASK_FETCH_REQUESTED', payload: { taskId: 'loading' }, preventSave: true });
    store.dispatch({ type: 'TASK_FETCH_FAILED', payload: { taskId: 'failed' } });
  });

  it.each([
    ['on nothing', {}, [false, null]],
    ['on an open task', { dependency: 'open' }, byTask('open')],
    ['on a completed task', { dependency: 'done' }, [false, null]],
    ['on a task that is still loading', { dependency: 'loading' }, byTask('loading')],
    ['on a task that can not be loaded', { dependency: 'failed' }, [false, null]],
    [
      'on an open milestone too',
      { dependency: 'open', milestone: 'm1' },
      [true, { type: 'milestone', id: 'm1 open' }],
    ],
    ['on a completed milestone', { milestone: 'm2' }, [false, null]],
  ])('%s', (_case, task, lock) => {
    store.dispatch({ type: 'TASK_ADD_SOCKET', payload: { task: { id: 't1', ...task } } });
    const { result } = renderHook(() => useIsDependant('t1'), { wrapper });
    expect(result.current).toEqual(lock);
  });
});

it("fetches a project's milestones once and hides what the role doesn't see", async () => {
  const user = { id: 'u1', role: 'client' };
  store.dispatch({ type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user } });
  const items = [
    { id: 'm2', project: 'p1', start: '2024-05-02T00:00:00.000Z' },
    { id: 'm1', project: 'p1', start: '2024-05-01T00:00:00.000Z', hidden: ['client'] },
    { id: 'list', project: 'p1', is_list: true, order: 1 },
  ];
  answer({ milestones: { items } });
  const { result } = renderHook(() => [useMilestones('p1'), useMilestones('p1', false, true)] as const, {
    wrapper,
  });
  await act(() => result.current[0].promise);
  await waitFor(() => expect(result.current[0].data.map(({ id }) => id)).toEqual(['m1', 'm2']));
  expect(result.current[1].data.map(({ id }) => id)).toEqual(['m2']);
  expect(getUrls()).toEqual(['milestones']);
});
