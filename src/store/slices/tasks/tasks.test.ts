import type { TaskRecord } from '@/store/records';
import { tasks, type TaskQuery, type TasksState } from '@/store/slices/tasks';

const EMPTY = tasks(undefined, { type: 'START' });

const reduce = (state: TasksState, ...actions: [type: string, payload?: object][]) =>
  actions.reduce((current, [type, payload]) => tasks(current, { type, payload }), state);

const storing = (...items: TaskRecord[]): TasksState => ({ ...EMPTY, items });
const find = (state: TasksState, id: string) => state.items.find((task) => task.id === id);

describe('the state of a list fetch', () => {
  it.each<[TaskQuery, string, string | null]>([
    [{ projectId: 'p' }, 'project', 'p'],
    [{ projectId: 'p', completed: false }, 'project', 'p'],
    [{ projectId: 'p', completed: true, subtasks: true }, 'project-completed', 'p'],
    [{ userId: 'u', projectId: 'p' }, 'user-project', 'p'],
    [{ userId: 'u', completedBy: 'u' }, 'user-completed', 'u'],
    [{ createdBy: 'u', projectId: 'p' }, 'created-by-open', 'p'],
    [{ archived: true, milestoneId: 'm' }, 'archived', 'm'],
    [{ milestoneId: 'm' }, 'milestone', 'm'],
    [{ taskId: 't', goalId: 'g' }, 'task', 't'],
    [{ meeting_id: 'x' }, 'meetingId', 'x'],
    [{ type: 'personal' }, 'personal-open', null],
    [{ type: 'personal', completed: true }, 'personal-completed', null],
    [{ taskGroupId: 'g', completed: false }, 'team', null],
  ])('of %j stands under %s %s', (query, key, owner) => {
    const { fetchInfo } = reduce(EMPTY, ['TASKS_FETCH_REQUESTED', query]);

    expect(owner ? fetchInfo[key]?.[owner] : fetchInfo[key]).toEqual({ loading: true });
    expect({ ...fetchInfo, [key]: EMPTY.fetchInfo[key] }).toEqual(EMPTY.fetchInfo);
  });

  it('is not kept for a range of dates, whose tasks are stored all the same', () => {
    const query = { userId: 'u', from: '2024-05-01' };
    const state = reduce(
      EMPTY,
      ['TASKS_FETCH_REQUESTED', query],
      ['TASKS_FETCH_SUCCEEDED', { ...query, tasks: [{ id: 't1' }] }],
    );
    expect(state).toEqual(storing({ id: 't1' }));
  });

  it('counts a query over several projects for each of them', () => {
    const query = { projectIds: ['p', 'q'] };
    const { fetchInfo } = reduce(EMPTY, ['TASKS_FETCH_SUCCEEDED', { ...query, tasks: [], hasMore: true }]);

    const fetched = { loading: false, fetched: true, error: false, hasMore: false };
    expect(fetchInfo.project).toEqual({ p: fetched, q: fetched });
  });
});

describe('a task made here', () => {
  const made: TaskRecord = { id: 'temp-1', name: 'Call', created_at: '2024-05-01T09:00:00.000Z' };

  it('is the one that the socket brings, also when it was renamed meanwhile', () => {
    const state = reduce(
      storing({ id: 'parent', total_subtasks: 1 }),
      ['TASK_CREATE_REQUESTED', { task: made }],
      ['TASK_UPDATE_REQUESTED', { taskId: 'temp-1', taskProps: { name: 'Call Ann' } }],
      ['TASK_ADD_SOCKET', { task: { id: 't1', name: 'Call', nice_id: 'WEB-1', task: 'parent' } }],
      ['TASK_CREATE_SUCCEEDED', { taskId: 't1', fragment: made }],
    );

    expect(state.items.map(({ id }) => id)).toEqual(['t1', 'parent']);
    expect(find(state, 't1')!.created_at).toBe(made.created_at);
    expect(find(state, 'parent')!.total_subtasks).toBe(2);
  });
});

it('finds a task that was asked for by its short reference under its id', () => {
  const state = reduce(
    storing({ id: 't1', nice_id: 'WEB-1', name: 'Old' }, { id: 't2' }),
    ['TASK_FETCH_REQUESTED', { taskId: 'WEB-1' }],
    ['TASK_FETCH_SUCCEEDED', { task: { id: 't1', nice_id: 'WEB-1', name: 'New' } }],
  );
  expect(state.items).toEqual([{ id: 't2' }, { id: 't1', nice_id: 'WEB-1', name: 'New' }]);
});

describe('subtask counts', () => {
  const parents = storing(
    { id: 'sub', task: 'old', completed: true },
    { id: 'old', total_subtasks: 1, completed_subtasks: 1 },
    { id: 'next' },
  );
  const counts = (state: TasksState) =>
    ['old', 'next'].map((id) => [find(state, id)!.total_subtasks, find(state, id)!.completed_subtasks]);

  it.each<[string, string, object, unknown[]]>([
    ['moved', 'TASK_UPDATE_SOCKET', { taskId: 'sub', task: { task: 'next', other: { prev_task: 'old' } } }, [[0, 0], [1, 1]]], // prettier-ignore
    ['reopened', 'TASK_UPDATE_SOCKET', { taskId: 'sub', task: { task: 'old', completed: false } }, [[1, 0], [undefined, undefined]]], // prettier-ignore
    ['removed', 'TASK_REMOVE_SOCKET', { taskId: 'sub', parentTaskId: 'old', completed: true }, [[0, 0], [undefined, undefined]]], // prettier-ignore
    ['removed here, the echo will count', 'TASK_REMOVE_REQUESTED', { taskId: 'sub' }, [[1, 1], [undefined, undefined]]], // prettier-ignore
  ])('after a subtask was %s', (_case, type, payload, expected) => {
    expect(counts(reduce(parents, [type, payload]))).toEqual(expected);
  });
});

it('makes a subtask a task of its own when it is put into a task list', () => {
  const state = reduce(storing({ id: 't1', task: 'parent' }), [
    'TASK_UPDATE_SOCKET',
    { taskId: 't1', task: { task_group: 'g1', name: undefined } },
  ]);
  expect(find(state, 't1')).toEqual({ id: 't1', task: null, task_group: 'g1' });
});

it.each<[string, object, string | undefined]>([
  ['before the new start', { start: Date.UTC(2024, 4, 10) }, '2024-05-10T00:00:00.000Z'],
  ['after the new end', { start: null, end: '2024-05-01T00:00:00.000Z' }, '2024-05-01T00:00:00.000Z'],
  ['inside the new dates', { start: Date.UTC(2024, 4, 1), end: Date.UTC(2024, 4, 9) }, undefined],
  ['bound by nothing in a plain list', { start: Date.UTC(2024, 4, 10), is_list: true }, undefined],
])('keeps due dates in their milestone: %s', (_case, milestone, expected) => {
  const due_date = '2024-05-05T12:00:00.000Z';
  const before = storing({ id: 't1', milestone: 'm1', due_date }, { id: 't2', milestone: 'm1' });
  const state = reduce(before, ['MILESTONE_UPDATE_SOCKET', { milestoneId: 'm1', milestone }]);

  expect(find(state, 't1')!.due_date).toBe(expected ?? due_date);
  expect(find(state, 't2')).toBe(find(before, 't2'));
});

it('keeps the number of a task when its project gets another short name', () => {
  const before = storing({ id: 't1', project: 'p1', nice_id: 'CO-OP-12' }, { id: 't2', project: 'p1' });
  const change = { projectId: 'p1', project: { nice_id: 'SHOP' } };
  const state = reduce(before, ['PROJECT_UPDATE_SOCKET', change]);
  expect(state.items.map(({ nice_id }) => nice_id)).toEqual(['SHOP-12', undefined]);
});

it('archives the tasks of a lost project and has them fetched again', () => {
  const fetched = ['TASKS_FETCH_SUCCEEDED', { projectId: 'p1', tasks: [] }] as [string, object];
  const state = reduce(storing({ id: 't1', project: 'p1' }, { id: 't2' }), fetched, [
    'PROJECT_KICK_SOCKET',
    { projectId: 'p1' },
  ]);
  expect(state.items).toEqual([{ id: 't1', project: 'p1', archived: true }, { id: 't2' }]);
  expect(state.fetchInfo.project!.p1!.fetched).toBe(false);
});

describe('merged custom fields', () => {
  const merge = (fields: TaskRecord['fields']) =>
    reduce(storing({ id: 't1', fields }), [
      'CUSTOM_FIELDS_MERGE_SOCKET',
      { masterFieldId: 'master', mergeFields: ['a', 'b'] },
    ]).items[0]!.fields;

  it.each([
    [
      'take the first value',
      [
        ['master', ''],
        ['a', null],
        ['b', '5'],
      ],
      [['master', '5']],
    ],
    [
      'give way to an own value',
      [
        ['master', 0],
        ['a', '5'],
        ['x', 1],
      ],
      [
        ['master', 0],
        ['x', 1],
      ],
    ],
    [
      'add the master where it was missing',
      [
        ['a', '5'],
        ['x', 1],
      ],
      [
        ['x', 1],
        ['master', '5'],
      ],
    ],
    [
      'leave nothing without a value',
      [
        ['a', ''],
        ['x', 1],
      ],
      [['x', 1]],
    ],
  ])('%s', (_case, before, after) => {
    // prettier-ignore
    const toFields = (entries: unknown[][]) => entries.map(([id, value]) => ({ id: id as string, value }));
    expect(merge(toFields(before))).toEqual(toFields(after));
  });
});

it.each([
  ['another file', 'f2', 'https://files/cup.png?size=large'],
  ['its own file', 'f1', null],
])('the picture of a card when %s is deleted', (_case, fileId, banner) => {
  const attachments = [
    { id: 'f1', url: 'https://files/cup.png', thumbnail: 'https://files/cup_small.png' },
    { id: 'f2', url: 'https://files/plan.pdf', thumbnail: 'https://files/plan_small.png' },
  ];
  const stored = storing({ id: 't1', attachments, banner: 'https://files/cup.png?size=large' });
  const task = find(reduce(stored, ['FILE_REMOVE_SOCKET', { fileId }]), 't1')!;
  expect([task.attachments?.length, task.banner]).toEqual([1, banner]);
});
