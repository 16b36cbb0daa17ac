import type { TaskRecord } from '@/store/records';
import {
  CAPTION_KEYS,
  getShownGroupBy,
  makeGetScreenGroups,
  type ScreenGroupsInput,
  sortForBoard,
  type TasksScreenType,
} from './screen_groups';

const NONE: never[] = [];
const input: ScreenGroupsInput = {
  tasksScreenType: 'team',
  groupBy: 'milestone',
  tasks: NONE,
  screenTasks: NONE,
  users: NONE,
  milestones: [{ id: 'm1' }, { id: 'm2' }],
  taskGroups: NONE,
  labels: NONE,
  customFields: NONE,
  projects: NONE,
  selectedProjects: NONE,
  captions: CAPTION_KEYS,
  formatDate: String,
  quarterHour: 0,
};

it('draws one column anew for a changed task, and moves subtasks whose hidden parent has moved', () => {
  const getScreenGroups = makeGetScreenGroups();
  /** A filter hides the parent. */
  const show = (screenTasks: TaskRecord[]) => {
    const tasks = sortForBoard(
      screenTasks.filter(({ id }) => id !== 'parent'),
      'milestone',
    );
    return getScreenGroups({ ...input, tasks, screenTasks });
  };
  const names = (groups: ReturnType<typeof show>) =>
    groups.map(({ id, tasks }) => `${id}: ${tasks.map(({ name }) => name).join()}`);

  const parent: TaskRecord = { id: 'parent', milestone: 'm1' };
  const subtask: TaskRecord = { id: 'sub', name: 'Sub', task: 'parent', order_milestone: 1 };
  const other: TaskRecord = { id: 'other', name: 'Other', milestone: 'm2', order_milestone: 2 };
  const before = show([parent, subtask, other]);
  expect(names(before)).toEqual(['m1: Sub', 'm2: Other']);

  const renamed = show([parent, subtask, { ...other, name: 'New' }]);
  expect(names(renamed)).toEqual(['m1: Sub', 'm2: New']);
  expect(renamed[0]).toBe(before[0]);

  expect(names(show([{ ...parent, milestone: 'm2' }, subtask, other]))).toEqual(['m2: Sub,Other']);
});

it("shows My Work's own to-dos first, and by date where the grouping is unknown", () => {
  const tasks: TaskRecord[] = [
    { id: 'a', name: 'Call', created_by: 'me' },
    { id: 'b', name: 'Roast', task_group: 'g1' },
  ];
  const getIds = (tasksScreenType: ScreenGroupsInput['tasksScreenType']) =>
    makeGetScreenGroups()({ ...input, tasks, screenTasks: tasks, tasksScreenType, groupBy: 'gone' }).map(
      ({ id }) => id,
    );
  expect(getIds('user')).toEqual(['personal', 'noDueDate']);
  expect(getIds('team')).toEqual(['noDueDate']);
  expect(getIds('project')).toEqual([]);
});

it('puts completed and archived tasks behind the open ones by date', () => {
  const completed_on = new Date().toISOString();
  const tasks: TaskRecord[] = [
    { id: 'put away', task_group: 'g1', completed: true, completed_on, archived: true },
    { id: 'done', task_group: 'g1', completed: true, completed_on },
    { id: 'open', task_group: 'g1' },
  ];
  const shown = { ...input, tasks, screenTasks: tasks, tasksScreenType: 'user', groupBy: 'dueDate' } as const;
  const groups = makeGetScreenGroups()({ ...shown, showCompleted: true, showArchived: true });
  expect(groups.map(({ id, tasks: [first, ...others] }) => [id, first!.id, others.length])).toEqual([
    ['noDueDate', 'open', 0],
    ['todayCompleted', 'done', 0],
    ['archived', 'put away', 0],
  ]);
});

it('shows a task whose status was deleted in the first of its project, once the statuses are there', () => {
  const tasks: TaskRecord[] = [{ id: 'a', task_group: 'gone', project: 'p1' }];
  const taskGroups = [
    { id: 'g0', project: 'p0' },
    { id: 'g1', project: 'p1' },
    { id: 'g2', project: 'p1' },
  ];
  const shown = { ...input, tasks, screenTasks: tasks, taskGroups, groupBy: 'taskGroup' } as const;
  const getPlace = (areStatusesLoaded: boolean) =>
    makeGetScreenGroups()({ ...shown, areStatusesLoaded }).find((group) => group.tasks.length)?.id;
  expect(getPlace(true)).toBe('g1');
  expect(getPlace(false)).toBeUndefined();
});

it('shows a project’s empty lists, except to who searches', () => {
  const tasks: TaskRecord[] = [{ id: 'a', milestone: 'm2' }];
  const getIds = (isSearched: boolean) =>
    makeGetScreenGroups()({ ...input, projectId: 'p1', tasks, screenTasks: tasks, isSearched }).map(
      ({ id }) => id,
    );
  expect(getIds(false)).toEqual(['m1', 'm2']);
  expect(getIds(true)).toEqual(['m2']);
});

it('shows tasks that are in no list behind the lists, but no personal to-dos', () => {
  const tasks: TaskRecord[] = [
    { id: 'in a list', task_group: 'g1', milestone: 'm2' },
    { id: 'its subtask', task: 'in a list' },
    { id: 'in none', task_group: 'g1' },
    { id: 'in a list hidden from the user', task_group: 'g1', milestone: 'm3' },
    { id: 'personal' },
  ];
  const getGroups = (areListsLoaded: boolean) =>
    makeGetScreenGroups()({
      ...input,
      projectId: 'p1',
      tasks,
      screenTasks: tasks,
      areListsLoaded,
    }).map(({ id, tasks: held }) => [id, ...held.map((task) => task.id)]);
  const lists = [['m1'], ['m2', 'in a list', 'its subtask']];
  expect(getGroups(true)).toEqual([...lists, ['noList', 'in none', 'in a list hidden from the user']]);
  expect(getGroups(false)).toEqual([...lists, ['noList', 'in none']]);
});

it.each<[string | undefined, TasksScreenType, string | undefined]>([
  ['labels', 'project', 'labels'],
  ['f1', 'project', 'f1'],
  ['gone', 'project', 'taskGroup'],
  [undefined, 'project', 'taskGroup'], // saved as a calendar
  ['gone', 'team', undefined],
])('grouped by %s, a screen of type "%s" shows its tasks by %s', (groupBy, type, expected) => {
  expect(getShownGroupBy(groupBy, type, [{ id: 'f1' }])).toBe(expected);
});

it('leaves out a status that is hidden from the user, unless it has tasks to show', () => {
  const taskGroups = ['g1', 'g2', 'g3'].map((id) => ({ id, hidden: id === 'g3' ? [] : ['client'] }));
  const tasks: TaskRecord[] = [{ id: 'a', task_group: 'g1' }];
  const shown = {
    ...input,
    tasks,
    screenTasks: tasks,
    taskGroups,
    groupBy: 'taskGroup',
    projectId: 'p1',
  } as const;
  const getIds = (role: string) =>
    makeGetScreenGroups()({ ...shown, hiddenFor: [role, null] }).map(({ id }) => id);
  expect(getIds('client')).toEqual(['g1', 'g3']);
  expect(getIds('regular')).toEqual(['g1', 'g2', 'g3']);
});
