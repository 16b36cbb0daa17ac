import { root } from '@/frame/root_worker';
import { AjaxService } from '@/core/request';
import { delay } from '@/core/utils';
import { updateTask } from '@/domain/tasks/actions';
import {
  canChangeDueDate,
  filterTask,
  getTaskDuration,
  getTaskEnd,
  getTaskStart,
  moveTaskTo,
  sortTasks,
  type TaskFilter,
  type TaskMovePosition,
  testTaskDueDateFilter,
} from '@/domain/tasks/rules';
import { startWorkers, store } from '@/store';
import { getTask } from '@/domain/accessors';
import type { TaskRecord } from '@/store/records';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
jest.mock('@/core/log', () => ({ ...jest.requireActual('@/core/log'), logError: jest.fn() }));
const service = jest.mocked(AjaxService);
startWorkers(root);

const makeTask = (id: string, props: Partial<TaskRecord> = {}): TaskRecord => ({ id, name: id, ...props });
/** In May 2024, local time: days and their ends are those of the device. */
const at = (day: number, hour = 0, minute = 0) => new Date(2024, 4, day, hour, minute);
const lastMoment = (day: number) => new Date(2024, 4, day, 23, 59, 59, 999);

describe('the time that a task takes', () => {
  it.each([
    ['no date', {}, undefined, undefined],
    ['a due date', { dueDate: at(7, 17) }, at(6), at(7, 17)],
    [
      'a due date, as short as can be',
      { dueDate: at(7, 17), addDefaultDuration: false },
      at(7, 16, 45),
      at(7, 17),
    ],
    ['a due date and story points', { dueDate: at(7, 17), storyPoints: 3 }, at(4, 17), at(7, 17)],
    ['a start', { startDate: at(7, 9) }, at(7, 9), lastMoment(8)],
    ['a start, as short as can be', { startDate: at(7, 9), addDefaultDuration: false }, at(7, 9), at(8, 9)],
    ['a start and story points', { startDate: at(7, 9), storyPoints: 3 }, at(7, 9), lastMoment(10)],
    ['both', { startDate: at(3, 9), dueDate: at(7, 17) }, at(3, 9), at(7, 17)],
    ['a start after the due date', { startDate: at(9, 9), dueDate: at(7, 17) }, at(6), at(7, 17)],
    [
      'a completion that counts',
      { dueDate: at(7, 17), completedOn: at(5, 12), basedOnCompletedDate: true },
      at(4),
      at(5, 12),
    ],
  ])('with %s', (_case, dates, start, end) => {
    expect(getTaskStart(dates)).toEqual(start);
    expect(getTaskEnd(dates)).toEqual(end);
  });

  it('is counted in whole hours', () => {
    expect(getTaskDuration({ dueDate: at(7, 17) })).toBe(41 / 24);
    expect(getTaskDuration({})).toBe(0);
  });

  it.each([
    ['ends with the range', { due_date: at(7) }, true, true],
    ['ends after the range, starts in it', { start_date: at(6), due_date: at(9) }, false, true],
    ['is longer than the range', { start_date: at(1), due_date: at(20) }, false, true],
    ['ends before the range', { due_date: at(4) }, false, false],
    ['has no date', {}, false, false],
  ])('is compared with a range: a task that %s', (_case, { start_date, due_date }: any, ends, overlaps) => {
    const task = makeTask('t', { start_date: start_date?.toISOString(), due_date: due_date?.toISOString() });
    const range = { start: at(5), end: at(7) };
    expect(testTaskDueDateFilter(range, task)).toBe(ends);
    expect(testTaskDueDateFilter(range, task, true)).toBe(overlaps);
  });
});

describe('the filter of a view', () => {
  const parent = makeTask('parent', { milestone: 'm1' });
  const task = makeTask('t', {
    name: 'Write the Report',
    nice_id: 'WEB-12',
    task: 'parent',
    assignees: ['ann', 'ben'],
    labels: ['urgent'],
    fields: [
      { id: 'number', value: 5 },
      { id: 'people', value: ['cleo'] },
    ],
  });
  const project = { id: 'p', fields: [{ id: 'date', value: '2024-05-07T09:00:00.000Z' }] };
  const users = [{ id: 'ben', labels: ['designer'] }];
  const field = (id: string, type: string, value: unknown) => ({ fields: { [id]: { id, type, value } } });

  it.each<[string, TaskFilter, boolean]>([
    ['nothing', {}, true],
    ['empty choices', { term: '', milestone: [], label: [], user: [], dueDate: {} }, true],
    ['a term in the name', { term: 'report' }, true],
    ['a term in the short id', { term: 'web-1' }, true],
    ['a term in a custom field', { term: 'cleo' }, true],
    ['another term', { term: 'xyz' }, false],
    ['one of its people', { user: ['dan', 'ben'] }, true],
    ['nobody', { user: 'unassigned' }, false],
    ["its parent's milestone", { milestone: ['m1'] }, true],
    ['another milestone', { milestone: 'm2' }, false],
    ['its tag', { label: 'urgent' }, true],
    ['a tag of its people', { userLabel: 'designer' }, true],
    ['a tag that none of its people has', { userLabel: 'writer' }, false],
    ['a number written as text', field('number', 'number', '5'), true],
    ['a person of a field', field('people', 'user', ['cleo', 'dan']), true],
    [
      "a date of its project's field",
      field('date', 'date', { start: '2024-05-01', end: '2024-05-31' }),
      true,
    ],
    ['a field that neither has', field('other', 'text', 'x'), false],
    ['a date, without having one', { dueDate: { start: '2024-05-01' } }, false],
  ])('%s', (_case, filter, passes) => {
    expect(filterTask(task, filter, users, [parent, task], project)).toBe(passes ? task : undefined);
  });
});

describe('a board', () => {
  it('shows open tasks with their subtasks, then completed and then archived ones', () => {
    const tasks = [
      makeTask('archived', { archived: true, order: 0, nice_id: 'A-1' }),
      makeTask('archived later', { archived: true, nice_id: 'A-2' }),
      makeTask('done first', { completed: true, completed_on: at(1).toISOString(), order: 1 }),
      makeTask('done last', { completed: true, completed_on: at(2).toISOString(), order: 9 }),
      makeTask('subtask', { task: 'second', order: 0 }),
      makeTask('new', { order: Infinity }),
      makeTask('second', { order: 2 }),
      makeTask('first', { order: 1 }),
      makeTask('left open', { task: 'done first', order: 7 }),
    ];
    const open = ['left open', 'first', 'second', 'subtask', 'new'];
    const closed = ['done last', 'done first', 'archived later', 'archived'];
    const sorted = sortTasks(tasks, 'task_group');
    expect(sorted).toBe(tasks);
    expect(sorted.map(({ id }) => id)).toEqual([...open, ...closed]);
  });

  const column: TaskMovePosition = { groupType: 'task_group', groupId: 'g1', order: 1 };

  it.each<[string, TaskMovePosition, string[]]>([
    ['the same place', column, []],
    ['another place', { ...column, order: 5 }, ['post tasks/t1/moveOrder/v2']],
    ['another column', { ...column, groupId: 'g2' }, ['post tasks/t1/moveOrder/v2']],
    ['a column without an order', { groupType: 'task_group', groupId: 'completed' }, []],
    [
      'another place, completed',
      { ...column, order: 5, completed: true },
      ['post tasks/t1/complete', 'post tasks/t1/moveOrder/v2'],
    ],
    ['a column of people', { groupTaskProps: { assignees: ['ann'], due_date: null } }, ['put tasks/t1']],
    ['a column of another project', { groupTaskProps: { project: 'p2' } }, []],
  ])('sends a task that is dropped on %s, its status first', async (_case, target, calls) => {
    service.mockReset().mockResolvedValue({ data: { id: 't1' } });
    await moveTaskTo({ ...column, id: 't1' }, target, true);
    expect(service.mock.calls.map(([{ method, url }]) => `${method} ${url}`)).toEqual(calls);
  });

  it('sends no move after a refused status, and nothing at all without saving', async () => {
    service.mockReset().mockRejectedValue(new Error('refused'));
    const getWrites = () => service.mock.calls.filter(([{ method }]) => method !== 'get');
    const target = { ...column, groupId: 'g2', order: 5, completed: true };
    await expect(moveTaskTo({ ...column, id: 't1' }, target, true)).rejects.toThrow('refused');
    expect(getWrites()).toHaveLength(1);

    store.dispatch({ type: 'TASK_ADD_SOCKET', payload: { task: makeTask('t2', { task_group: 'g1' }) } });
    await moveTaskTo({ ...column, id: 't2' }, target, false);
    expect(getTask('t2')).toMatchObject({ task_group: 'g2', order: 5, completed: true });
    expect(getWrites()).toHaveLength(1);
  });
});

it('shows what the service holds after a refused change', async () => {
  const task = makeTask('t3', { name: 'Paint' });
  store.dispatch({ type: 'TASK_ADD_SOCKET', payload: { task } });
  service.mockReset().mockImplementation(async ({ method }: any) => {
    if (method !== 'get') throw new Error('refused');
    return { data: task };
  });
  await expect(updateTask('t3', { name: 'Paint the door' })).rejects.toThrow('refused');
  await delay(0);
  expect(getTask('t3')?.name).toBe('Paint');
});

it.each([
  ['within the milestone', at(5, 23), {}, true],
  ['late on its last day', lastMoment(7), {}, true],
  ['the day after', at(8), {}, false],
  ['before its start', at(1), {}, false],
  ['outside of a plain list', at(20), { is_list: true }, true],
])('lets a task be due %s', (_case, due, props, allowed) => {
  const milestone = { id: 'm', start: at(3).getTime(), end: at(7, 12).getTime(), ...props };
  expect(canChangeDueDate(due, milestone)).toBe(allowed);
});
