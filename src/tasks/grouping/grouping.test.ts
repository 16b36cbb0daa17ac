import type { LabelRecord, TaskRecord } from '@/store/records';
import {
  getAssigneeTaskGroups,
  getCustomFieldTaskGroups,
  getDateCompletedTaskGroups,
  getDateTaskGroups,
  getLabelTaskGroups,
  getMilestoneTaskGroups,
  getStatusTaskGroups,
  getUserTaskGroups,
  keepGroups,
  type ViewTaskGroup,
} from '.';

// A Wednesday; weeks begin on Sunday unless the user says otherwise.
const now = new Date(2024, 4, 15, 10);
const at = (day: number, hour = 12) => new Date(2024, 4, day, hour).toISOString();
beforeAll(() => jest.useFakeTimers({ now }));
afterAll(() => jest.useRealTimers());

const task = (id: string, fields: Partial<TaskRecord> = {}): TaskRecord => ({
  id,
  task_group: 'todo',
  ...fields,
});
const ids = (groups: readonly ViewTaskGroup[]) =>
  Object.fromEntries(groups.map((group) => [group.id, group.tasks.map(({ id }) => id).join(' ')]));
const names = (groups: readonly ViewTaskGroup[]) => groups.map(({ name }) => name);

describe('by date', () => {
  it.each([
    ['due yesterday', { due_date: at(14) }, 'overdue'],
    ['due at 9 today', { due_date: at(15, 9) }, 'overdue today'],
    ['due tonight', { due_date: at(15, 23) }, 'today'],
    ['due on Sunday', { due_date: at(19) }, 'thisWeek'],
    ['due next Monday', { due_date: at(20) }, 'thisMonth'],
    ['due in June', { due_date: at(35) }, 'other'],
    ['without a date', {}, 'noDueDate'],
    ['starting today, due yesterday', { start_date: at(15), due_date: at(14) }, 'startToday'],
    ['starting today, without a due date', { start_date: at(15) }, 'startToday noDueDate'],
    ['a subtask', { task_group: null, task: 'parent', due_date: at(20) }, 'thisMonth'],
    ['personal', { task_group: null, due_date: at(15, 23) }, ''],
    ['completed', { completed: true, due_date: at(14) }, ''],
  ])('puts a task %s where it belongs', (_case, fields, expected) => {
    const groups = getDateTaskGroups([task('t', fields)], { captions: {}, withStartToday: true });
    expect(groups.map(({ id }) => id).join(' ')).toBe(expected);
  });

  it('gives new tasks a date of the group, under what the screen gives all', () => {
    const tasks = [task('a', { due_date: at(14) }), task('b', { due_date: at(17) }), task('c')];
    const captions = { overdue: 'Overdue' };
    const groups = getDateTaskGroups(tasks, { captions, baseProps: { assignees: ['me'] } });
    expect(groups[0]).toMatchObject({
      name: 'Overdue',
      static: true,
      draggable: false,
      defaultTaskProps: { due_date: new Date(2024, 4, 14, 23, 59, 59, 999).getTime(), assignees: ['me'] },
    });
    expect(groups[1]!.taskProps).toEqual({ due_date: new Date(2024, 4, 18, 23, 59, 59, 999).getTime() });
    expect(groups[2]!.taskProps).toEqual({ due_date: null });
  });

  it('puts a completed task into the first period that fits', () => {
    const days = [15, 14, 13, 2, -30].map((day) =>
      task(`${day}`, { completed: true, completed_on: at(day, 8) }),
    );
    expect(ids(getDateCompletedTaskGroups([...days, task('open')], { captions: {} }))).toEqual({
      todayCompleted: '15',
      yesterdayCompleted: '14',
      thisWeekCompleted: '13',
      thisMonthCompleted: '2',
      allCompleted: '-30',
    });
  });
});

describe('by people and tags', () => {
  const users = [
    { id: 'b', name: 'Bo', color: 'blue' },
    { id: 'a', name: 'Ann', color: 'red' },
  ];

  it('puts tasks with the same people together, in whatever order they are named', () => {
    const tasks = [
      task('1'),
      task('2', { assignees: ['b', 'a'] }),
      task('3', { assignees: ['a', 'b'] }),
      task('4', { assignees: ['gone'] }),
    ];
    const groups = getAssigneeTaskGroups(tasks, { users, unassigned: 'Not Assigned' });
    expect(ids(groups)).toEqual({ 'a.b': '2 3', gone: '4', unassigned: '1' });
    expect(names(groups)).toEqual(['Ann, Bo', 'Removed User', 'Not Assigned']);
    expect(groups[0]).toMatchObject({ color: 'red', taskProps: { assignees: ['a', 'b'] } });
  });

  it('shows a shared task with each member, and a completed one with whom it was done by', () => {
    const tasks = [
      task('open', { assignees: ['a', 'b'] }),
      task('done', { assignees: ['a'], completed: true, completed_by: 'b' }),
    ];
    expect(ids(getUserTaskGroups(tasks, { users, includeCompleted: true }))).toEqual({
      b: 'open done',
      a: 'open',
    });
    expect(ids(getUserTaskGroups(tasks, { users }))).toEqual({ b: 'open', a: 'open' });
  });

  it('sorts the built-in tags by their weight, before all others', () => {
    const label = (id: string, name: string, isDefault = true) =>
      ({ id, name, default: isDefault }) as LabelRecord;
    const labels = [label('x', 'Blocked'), label('y', 'High Priority'), label('z', 'A tag', false)];
    const tasks = [['z'], ['x'], [], ['x', 'y'], ['y']].map((set, index) =>
      task(`${index}`, { labels: set }),
    );
    expect(names(getLabelTaskGroups(tasks, { labels, unassigned: 'Not Assigned' }))).toEqual([
      'High Priority',
      'Blocked',
      'A tag',
      'Blocked, High Priority',
      'Not Assigned',
    ]);
  });
});

describe('by status and list', () => {
  const captions = { completed: 'Completed', archived: 'Archived' };
  const parent = task('parent', { milestone: 'm2', completed: true });
  const subtask = task('sub', { task: 'parent', task_group: null });
  const stray = task('stray', { task: 'elsewhere', task_group: null, milestone: 'm1' });

  it('lets a subtask follow its parent, whom the filter may have hidden, and else go by itself', () => {
    const milestones = [{ id: 'm1' }, { id: 'm2', is_list: true }, { id: 'm3' }];
    const options = { milestones, screenTasks: [parent, subtask, stray] };
    expect(ids(getMilestoneTaskGroups([subtask, stray], options))).toEqual({ m2: 'sub', m1: 'stray' });
    const all = getMilestoneTaskGroups([subtask], { ...options, includeAll: true });
    expect(ids(all)).toEqual({ m1: '', m2: 'sub', m3: '' });
    expect(all.map(({ milestone }) => milestone)).toEqual(['m1', false, 'm3']);
    const statuses = getStatusTaskGroups([subtask], { ...options, taskGroups: [{ id: 'todo' }], captions });
    expect(ids(statuses)).toEqual({ todo: '' });
  });

  it('lists every status of one project and closes with completed and archived tasks', () => {
    const tasks = [task('1'), task('2', { completed: true }), task('3', { completed: true, archived: true })];
    const taskGroups = [{ id: 'done' }, { id: 'todo' }, { id: 'secret', hidden: ['client'] }];
    const options = { screenTasks: tasks, taskGroups, captions, hiddenFor: ['client', 'me'] };
    const groups = getStatusTaskGroups(tasks, { ...options, showCompleted: true, showArchived: true });
    expect(ids(groups)).toEqual({ done: '', todo: '1', completed: '2', archived: '3' });
    expect(groups.map(({ draggable }) => !!draggable)).toEqual([true, true, false, false]);
  });

  it('puts statuses of the same name together when there are several projects', () => {
    const taskGroups = [
      { id: 'w1', name: 'To do', project: 'w' },
      { id: 'w2', name: 'Doing', project: 'w' },
      { id: 'r1', name: 'To do', project: 'r' },
    ];
    const tasks = [task('r', { task_group: 'r1' }), task('w', { task_group: 'w1' })];
    const options = { screenTasks: tasks, taskGroups, captions, selectedProjects: ['w', 'r'] };
    const [group, ...others] = getStatusTaskGroups(tasks, options);
    expect(others).toEqual([]);
    expect(group).toMatchObject({
      id: 'w1',
      static: true,
      defaultTaskProps: { task_group: 'w1', project: 'w' },
    });
    expect(ids([group!])).toEqual({ w1: 'w r' });
  });
});

describe('by a custom field', () => {
  const options = { users: [{ id: 'u', name: 'Ann' }], formatDate: () => '', unassigned: 'Not Assigned' };
  const withValue = (id: string, value: unknown) => task(id, { fields: [{ id: 'f', value }] });

  it('counts zero as a value, and an empty text as none', () => {
    const tasks = [withValue('zero', 0), withValue('empty', ''), withValue('two', '2'), task('none')];
    const groups = getCustomFieldTaskGroups(tasks, { ...options, field: { id: 'f', type: 'number' } });
    expect(ids(groups)).toEqual({ 0: 'zero', 2: 'two', unassigned: 'empty none' });
    expect(groups[0]!.taskProps).toEqual({ fields: [{ id: 'f', value: 0 }] });
  });

  it("goes by the project's value where the task has none of its own", () => {
    const projects = [{ id: 'p', fields: [{ id: 'f', value: ['u'] }] }];
    const tasks = [
      task('parent', { project: 'p' }),
      task('sub', { task: 'parent' }),
      withValue('own', ['x']),
    ];
    const groups = getCustomFieldTaskGroups(tasks, {
      ...options,
      projects,
      field: { id: 'f', type: 'user' },
    });
    expect(ids(groups)).toEqual({ u: 'parent sub', x: 'own' });
    expect(groups).toMatchObject([
      { name: 'Ann', taskProps: { project: 'p' } },
      { name: 'Removed User', taskProps: { fields: [{ id: 'f', value: ['x'] }] } },
    ]);
  });
});

it('keeps every group in which nothing has changed', () => {
  const users = [{ id: 'a', name: 'Ann' }];
  const group = (tasks: TaskRecord[]) => getAssigneeTaskGroups(tasks, { users, unassigned: '' });
  const tasks = [task('1', { assignees: ['a'] }), task('2')];
  const before = group(tasks);
  expect(keepGroups(before, group(tasks))).toBe(before);

  const [anns, others] = keepGroups(before, group([tasks[0]!, { ...tasks[1]!, name: 'New' }]));
  expect(anns).toBe(before[0]);
  expect(others).not.toBe(before[1]);
  expect(others!.tasks[0]!.name).toBe('New');
  expect(others!.defaultTaskProps).toBe(before[1]!.defaultTaskProps);
});
