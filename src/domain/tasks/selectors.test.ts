/*
 * Checks which tasks the selectors let through and in what order, each time on a small list built
 * by `makeTask`. A factory is called without arguments and gives a selector, which then takes the
 * list and its own arguments. Joining the ids of a result into one string lets a single comparison
 * cover both membership and order.
 */
import {
  makeGetMilestoneActiveTasks,
  makeGetOpenPersonalTasks,
  makeGetSortedActiveProjectTasksAndSubtasks,
  makeGetSortedArchivedProjectTasks,
  makeGetSortedCompletedUserTasksAndSubtasksWithPersonal,
  makeGetSortedOpenTasksAndSubtasks,
  makeGetSortedOpenUserTasksAndSubtasks,
  makeGetSortedOpenUserTasksAndSubtasksWithPersonal,
  makeGetTask,
  makeGetTaskGroupOrStaticTasks,
} from '@/domain/tasks/selectors';
import type { TaskRecord } from '@/store/records';

/**
 * Without props this is an open top-level task of mine in p1 and list g1. The props come last and
 * win, so a test names just what differs.
 */
const makeTask = (id: string, props: Partial<TaskRecord> = {}): TaskRecord => ({
  id,
  name: id,
  project: 'p1',
  task_group: props.task ? null : 'g1',
  assignees: ['me'],
  ...props,
});
const getIds = (tasks: readonly TaskRecord[]) => tasks.map(({ id }) => id).join(' ');
const day = (date: number) => `2024-05-${String(date).padStart(2, '0')}T09:00:00.000Z`;

it('finds one task in any state, by either id', () => {
  const items = [makeTask('a', { nice_id: 'WEB-1' }), makeTask('b', { removed: true })];
  const getTask = makeGetTask();
  expect(getTask(items, 'WEB-1')).toBe(items[0]);
  expect(getTask(items, 'b')).toBe(items[1]);
  expect(getTask(items, undefined)).toBeUndefined();
});

it("lists a project's open tasks by position, subtasks behind their parent", () => {
  const items = [
    makeTask('new1', { order: Infinity }),
    makeTask('sub2', { task: 'second', order: 2 }),
    makeTask('sub1', { task: 'second', order: 1 }),
    makeTask('orphan', { task: 'done', order: 3 }),
    makeTask('second', { order: '4' as any }), // the service also writes positions as text
    makeTask('first', { order: 2.5 }),
    makeTask('done', { order: 0, completed: true }),
    makeTask('new2', { order: null as any }),
    makeTask('removed', { removed: true }),
    makeTask('failed', { error: true }),
    makeTask('elsewhere', { project: 'p2' }),
  ];
  const getTasks = makeGetSortedActiveProjectTasksAndSubtasks();
  // orphan stands at its own 3, between 2.5 and the text '4', since its completed parent is not in
  // the result. sub1 and sub2 follow second although 1 and 2 are below 2.5.
  expect(getIds(getTasks(items, 'p1'))).toBe('first orphan second sub1 sub2 new1 new2');
  // No project id means no tasks, not those of every project.
  expect(getTasks(items, undefined)).toHaveLength(0);
});

it('lists tasks by due date, subtasks in their own order', () => {
  const items = [
    makeTask('undated b', { nice_id: 'A-2' }),
    makeTask('undated a', { nice_id: 'a-1' }),
    makeTask('undated old', { created_at: day(1) }),
    makeTask('parent', { due_date: day(3) }),
    makeTask('sub b', { task: 'parent', order: 2, due_date: day(1) }),
    makeTask('sub a', { task: 'parent', order: 1, due_date: day(9) }),
    makeTask('of absent b', { task: 'absent', order: 2, due_date: day(2) }),
    makeTask('of absent a', { task: 'absent', order: 1, due_date: day(8) }),
    makeTask('between', { due_date: day(5) }),
  ];
  // The subtasks of the absent parent are due on days 2 and 8. They hold those two places but fill
  // them by `order`, so 'of absent a' (order 1, day 8) comes first and 'of absent b' lands after
  // day 5. The subs of parent follow it on day 3, whatever their own dates.
  expect(makeGetSortedOpenUserTasksAndSubtasks()(items, 'me').map(({ id }) => id)).toEqual([
    'of absent a',
    'parent',
    'sub a',
    'sub b',
    'between',
    'of absent b',
    'undated old',
    'undated a',
    'undated b',
  ]);
});

it('lists my work: my tasks in the chosen projects, and every personal one', () => {
  const done = { completed: true, completed_by: 'me' };
  const items = [
    makeTask('mine'),
    makeTask('archived project', { project_archived: true }),
    makeTask('other project', { project: 'p2' }),
    makeTask('not mine', { assignees: ['ann'] }),
    makeTask('personal', { project: null, task_group: null, assignees: [] }),
    makeTask('done', { ...done, completed_on: day(1) }),
    makeTask('done now', { ...done, completed_on: null }),
    makeTask('done later', { ...done, completed_on: day(2) }),
    makeTask('done by ann', { ...done, completed_by: 'ann' }),
  ];
  const getOpen = makeGetSortedOpenUserTasksAndSubtasksWithPersonal();
  expect(getIds(getOpen(items, 'me'))).toBe('mine other project personal');
  expect(getIds(getOpen(items, 'me', ['p1']))).toBe('mine personal');
  // An empty list lets no project through, unlike a missing one; personal tasks are not subject to
  // it.
  expect(getIds(getOpen(items, 'me', []))).toBe('personal');
  const getCompleted = makeGetSortedCompletedUserTasksAndSubtasksWithPersonal();
  // Three ids: 'done now', 'done later', 'done'. A null `completed_on` counts as newest, then day
  // 2 goes before day 1.
  expect(getIds(getCompleted(items, 'me'))).toBe('done now done later done');
});

it('keeps a personal task on the screen that was just completed', () => {
  const personal = { project: null, task_group: null };
  const items = [
    makeTask('late', { ...personal, created_at: day(2) }),
    makeTask('ticked', { ...personal, created_at: day(1), completed: true }),
  ];
  // ticked is completed and stays because its id is among those to keep; day 1 puts it before
  // late.
  expect(getIds(makeGetOpenPersonalTasks()(items, ['ticked']))).toBe('ticked late');
  expect(getIds(makeGetOpenPersonalTasks()(items, []))).toBe('late');
});

it('judges a subtask by its parent where a list says so', () => {
  const items = [
    makeTask('parent', { project: 'p1', archived: true }),
    makeTask('sub', { task: 'parent', project: 'p2' }),
    makeTask('other', { project: 'p2' }),
  ];
  // By itself sub is open and in p2, but its parent is archived and in p1, and either is enough to
  // keep it out.
  expect(getIds(makeGetSortedOpenTasksAndSubtasks()(items, ['p2']))).toBe('other');
});

it('keeps the order of a milestone when its completed tasks are left out', () => {
  const items = [
    makeTask('sub', { milestone: 'm', task: 'parent', order_milestone: 9 }),
    makeTask('parent', { milestone: 'm', order_milestone: 1, completed: true }),
    makeTask('other', { milestone: 'm', order_milestone: 5 }),
  ];
  // The milestone is sorted while parent (1) is still there, so sub stands behind it, ahead of
  // other (5). Filtering before sorting would leave sub with its own 9 and give 'other sub'.
  expect(getIds(makeGetMilestoneActiveTasks()(items, 'm'))).toBe('sub other');
});

it('fills a column from ids, a state or a task list', () => {
  const items = [
    makeTask('open'),
    makeTask('done', { completed: true }),
    makeTask('old', { archived: true, archived_at: day(1) }),
    makeTask('older', { archived: true }),
  ];
  const getTasks = makeGetTaskGroupOrStaticTasks();
  // Ids select but don't order: the result keeps the order of the task list.
  expect(getIds(getTasks(items, ['done', 'open']))).toBe('open done');
  expect(getTasks(items, [])).toHaveLength(0);
  expect(getIds(getTasks(items, null, null, 'archived', 'p1'))).toBe('old older');
  expect(getIds(getTasks(items, null, null, 'completed', 'p1', false))).toBe('done');
  expect(getIds(getTasks(items, null, 'g1'))).toBe('open');
  expect(getIds(makeGetSortedArchivedProjectTasks()(items, 'p1', ['older']))).toBe('older');
});
