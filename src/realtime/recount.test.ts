import { AjaxService } from '@/core/request';
import { root } from '@/frame/root_worker';
import { startWorkers, store } from '@/store';
import { createHub } from './events/hub';
import { socketListeners } from './events/listeners';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
const service = jest.mocked(AjaxService);
jest.useFakeTimers();
startWorkers(root);

const hub = createHub(socketListeners);
let subtasks = 0;
const addSubtask = (task: string, isCaughtUp = false, arrivedMs?: number) => {
  subtasks += 1;
  hub.emit({ type: 'task_added', payload: { id: `s${subtasks}`, task } }, isCaughtUp, arrivedMs);
};
const getTotals = () => store.getState().tasks.items.flatMap(({ total_subtasks = [] }) => total_subtasks);
const getAsked = () => service.mock.calls.map(([{ url }]) => url);
const wait = (seconds: number) => jest.advanceTimersByTimeAsync(seconds * 1000);

beforeEach(async () => {
  store.dispatch({ type: 'TEAM_CHANGE' });
  await wait(10);
  const tasks = ['t1', 't2'].map((id) => ({ id, total_subtasks: 3 }));
  store.dispatch({ type: 'TASKS_FETCH_SUCCEEDED', payload: { projectId: 'p1', tasks } });
  service.mockReset().mockResolvedValue({ data: { id: 't1', total_subtasks: 3 } });
});

it('counts a subtask once, though the task was read after it had been added', async () => {
  addSubtask('t1');
  await wait(0.3);
  expect(getTotals()).toEqual([3, 3]);
  await wait(1);
  expect(getAsked()).toEqual(['tasks/t1']);

  await wait(5);
  addSubtask('t2');
  await wait(2);
  expect(getTotals().sort()).toEqual([3, 4]);
  expect(getAsked()).toHaveLength(1);
});

it('counts a subtask once when the task is read between the event and its batch', async () => {
  await wait(5);
  addSubtask('t1');
  await wait(0.05);
  service.mockResolvedValue({ data: { id: 't1', total_subtasks: 4 } });
  store.dispatch({ type: 'TASK_FETCH_REQUESTED', payload: { taskId: 't1' } });
  await wait(3);
  expect(getTotals().sort()).toEqual([3, 4]);
  expect(getAsked()).toHaveLength(2);
});

it('counts a subtask once when the task is read while the event waits for a catch-up', async () => {
  const arrivedMs = Date.now();
  await wait(5);
  addSubtask('t1', false, arrivedMs);
  await wait(2);
  expect(getTotals()).toEqual([3, 3]);
  expect(getAsked()).toEqual(['tasks/t1']);
});

it('reads again what an answer may have missed that was on its way', async () => {
  await wait(5);
  let answer = (_answer: { data: object }) => {};
  service.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)) as never);
  store.dispatch({ type: 'TASK_FETCH_REQUESTED', payload: { taskId: 't1' } });
  await wait(1);
  addSubtask('t1');
  await wait(1);
  answer({ data: { id: 't1', total_subtasks: 2 } });
  await wait(1);
  expect(getAsked()).toEqual(['tasks/t1', 'tasks/t1']);
  expect(getTotals()).toEqual([3, 3]);
});

it('reads a task once more when a list that is older than the last reading comes after it', async () => {
  await wait(5);
  let answer = (_answer: { data: object }) => {};
  service.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)) as never);
  store.dispatch({ type: 'TASKS_FETCH_REQUESTED', payload: { projectId: 'p1' } });
  service.mockResolvedValue({ data: { id: 't1', total_subtasks: 4 } });
  addSubtask('t1', true);
  await wait(1);
  answer({ data: { tasks: [{ id: 't1', total_subtasks: 3 }] } });
  await wait(1);
  expect(getTotals().sort()).toEqual([3, 4]);
});

it('reads a task once more when a subtask comes while it is being read again', async () => {
  await wait(5);
  let answer = (_answer: { data: object }) => {};
  service.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)) as never);
  addSubtask('t1', true);
  await wait(1);
  addSubtask('t1');
  await wait(1);
  service.mockResolvedValue({ data: { id: 't1', total_subtasks: 5 } });
  answer({ data: { id: 't1', total_subtasks: 4 } });
  await wait(1);
  expect(getTotals().sort()).toEqual([3, 5]);
});

it('lets the lists be read once after a break, however many tasks have new subtasks', async () => {
  await wait(5);
  addSubtask('t1', true);
  addSubtask('t2', true);
  await wait(1);
  expect(getTotals()).toEqual([3, 3]);
  expect(getAsked()).toEqual([]);
  expect(store.getState().tasks.fetchInfo.project!.p1!.fetched).toBe(false);
});

it('counts replies once that came during a break', async () => {
  const thread = (id: string, replies: number) => ({ id, chat: 'c1', text: id, replies });
  const messages = [thread('m1', 1), thread('m2', 1)];
  store.dispatch({ type: 'MESSAGES_FETCH_SUCCEEDED', payload: { chat_id: 'c1', messages } });
  await wait(5);
  service.mockImplementation(async ({ url }) => ({ data: thread(url.split('/')[1]!, 1) }) as any);
  for (const parent of ['m1', 'm2']) {
    hub.emit({ type: 'message_added', payload: { id: `r-${parent}`, thread: parent, author: 'u2' } }, true);
  }
  await wait(1);
  const getReplies = () =>
    store.getState().messages.items.flatMap(({ id, replies }) => (id.startsWith('m') ? [replies] : []));
  expect(getReplies()).toEqual([1, 1]);
  expect(getAsked().sort()).toEqual(['messages/m1', 'messages/m2']);
});

it.each([
  ['is given to the user', { assignees: ['u1'] }],
  ['comes from another project', { project: 'p1' }],
  ['is put into a milestone', { milestone: 'm1' }],
  ['becomes a subtask', { task: 't1' }],
  ['is open again', { completed: false }],
])('brings a task that %s into a list that is there', async (_case, change) => {
  store.dispatch({ type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user: { id: 'u1' } } });
  for (const query of [{ userId: 'u1' }, { milestoneId: 'm1' }, { taskId: 't1' }])
    store.dispatch({ type: 'TASKS_FETCH_SUCCEEDED', payload: { ...query, tasks: [] } });
  service.mockResolvedValue({ data: { id: 't3', name: 'Bake', ...change } });
  hub.emit({ type: 'task_edited', payload: { id: 't3', ...change } });
  hub.emit({ type: 'task_edited', payload: { id: 't4', project: 'p2', assignees: ['u2'] } });
  await wait(2);
  expect(getAsked()).toEqual(['tasks/t3']);
  expect(store.getState().tasks.items).toContainEqual({ id: 't3', name: 'Bake', ...change });
});
