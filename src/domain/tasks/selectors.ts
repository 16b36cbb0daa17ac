import { weakMapMemoize } from 'reselect';
import { makeFindRecord, makeListSelector, NO_ITEMS } from '@/domain/list_selector';
import { type Order, sortList } from '@/domain/order';
import { type DateRange, isInRange, testTaskDueDateFilter } from '@/domain/tasks/dates';
import { getTasksParentsMap } from '@/domain/tasks/families';
import { isPersonalTask } from '@/domain/tasks/kinds';
import {
  byCompletion,
  byDueDate,
  byName,
  byPosition,
  newestArchivedFirst,
  newestCompletedFirst,
  oldestCreatedFirst,
} from '@/domain/tasks/orders';
import type { Id, TaskRecord } from '@/store/records';

// Each selector takes the store's task list (or the result of another selector) and then its own arguments.
// All leave out removed tasks and those that failed to load, unless they say otherwise. Subtasks are among the
// results unless a selector is for top-level tasks.

type Tasks = readonly TaskRecord[];
type MaybeId = Id | null | undefined;
type Ids = readonly Id[];
/** Without a list there is no condition; an empty list lets nothing through. */
type MaybeIds = Ids | false | null | undefined;
type Test = (task: TaskRecord) => unknown;

const isLive: Test = (task) => !task.removed && !task.error;
const isTopLevel: Test = (task) => !task.task;
const isOpen: Test = (task) => !task.completed && !task.archived;
const isDone: Test = (task) => task.completed && !task.archived;
const isScheduled: Test = (task) => task.due_date || task.start_date;
const isAssigned = (task: TaskRecord, userId: MaybeId) => !!userId && task.assignees?.includes(userId);
/** What is open in an archived project is nobody's work any more. */
const isOpenWork: Test = (task) => isOpen(task) && !task.project_archived;
const isDoneWork: Test = (task) => isDone(task) && !task.project_archived;

const isAmong = (ids: MaybeIds) => {
  if (!ids) return () => true;
  const wanted = new Set<MaybeId>(ids);
  return (id: MaybeId) => wanted.has(id);
};
const isAmongProjects = (projectIds: MaybeIds): Test => {
  const isWanted = isAmong(projectIds);
  return (task) => !projectIds || (task.project && isWanted(task.project));
};

/** One selector for all that ask: it remembers its results by argument. */
const select = <Args extends unknown[]>(getTest: (...args: Args) => Test, order?: Order<TaskRecord>) => {
  const selector = makeListSelector<TaskRecord, Args>((...args) => {
    const passes = getTest(...args);
    return (task) => isLive(task) && passes(task);
  }, order);
  return () => selector;
};

// One task, tasks by id

const findTask = makeFindRecord<TaskRecord>((task, id) => task.id === id || task.nice_id === id);

/** The task with that id or nice id, whatever its state: also one that is loading, removed or failed. */
export const makeGetTask = () => findTask;

export const makeGetTasks = select((ids: Ids) => {
  const isWanted = isAmong(ids);
  return (task) => isWanted(task.id);
});

const getTasksIncludingErrors = makeListSelector((ids: Ids) => {
  const isWanted = isAmong(ids);
  return (task: TaskRecord) => !task.removed && isWanted(task.id);
});
/** Also those that failed to load, so that nobody fetches them again. */
export const makeGetTasksIncludingErrors = () => getTasksIncludingErrors;

export const makeGetSortedTasks = select((ids: Ids) => {
  const isWanted = isAmong(ids);
  return (task) => isWanted(task.id) || (task.nice_id && isWanted(task.nice_id));
}, byPosition('order'));

// Of a project

const inProject = (projectId: MaybeId, passes: Test): Test =>
  projectId ? (task) => task.project === projectId && passes(task) : () => false;
const restrictedTo = (ids: MaybeIds, passes: Test): Test => {
  const isWanted = isAmong(ids);
  return (task) => passes(task) && isWanted(task.id);
};

export const makeGetNonArchivedTasks = select(() => (task) => !task.archived, byPosition('order'));

/** The project's top-level tasks in any state. */
export const makeGetProjectTasks = select((projectId: MaybeId) => inProject(projectId, isTopLevel));

/** The project's open top-level tasks. */
export const makeGetOpenProjectTasks = select((projectId: MaybeId) =>
  inProject(projectId, (task) => isTopLevel(task) && isOpen(task)),
);

/** The project's open top-level tasks. */
export const makeGetSortedActiveProjectTasks = select(
  (projectId: MaybeId) => inProject(projectId, (task) => isTopLevel(task) && isOpen(task)),
  byPosition('order'),
);

export const makeGetSortedActiveProjectTasksAndSubtasks = select(
  (projectId: MaybeId) => inProject(projectId, isOpen),
  byPosition('order'),
);

/** The project's archived top-level tasks. */
export const makeGetSortedArchivedProjectTasks = select(
  (projectId: MaybeId, ids?: MaybeIds) =>
    restrictedTo(
      ids,
      inProject(projectId, (task) => isTopLevel(task) && task.archived),
    ),
  newestArchivedFirst,
);

/** The project's completed top-level tasks, archived ones not. */
export const makeGetSortedCompletedProjectTasks = select(
  (projectId: MaybeId, ids?: MaybeIds) =>
    restrictedTo(
      ids,
      inProject(projectId, (task) => isTopLevel(task) && isDone(task)),
    ),
  newestCompletedFirst,
);

/** Archived ones not. */
export const makeGetSortedCompletedProjectTasksAndSubtasks = select(
  (projectId: MaybeId, ids?: MaybeIds) => restrictedTo(ids, inProject(projectId, isDone)),
  newestCompletedFirst,
);

export const makeGetOpenScheduledProjectTasksAndSubtasks = select((projectId: MaybeId) =>
  inProject(projectId, (task) => isOpen(task) && isScheduled(task)),
);

export const makeGetProjectTasksWithMilestone = select((projectId: MaybeId) =>
  inProject(projectId, (task) => task.milestone),
);

// Of a task list, a milestone, a goal, a meeting

/** The project id is not needed: a list belongs to one project. */
export const makeGetTaskGroupOpenTasks = select(
  (taskGroupId: MaybeId, _projectId?: MaybeId, ids?: MaybeIds) =>
    restrictedTo(ids, (task) => taskGroupId && task.task_group === taskGroupId && isOpen(task)),
  byPosition('order'),
);

/** The milestone's tasks in any state, archived ones too. */
export const makeGetMilestoneTasks = select(
  (milestoneId: MaybeId) => (task) => milestoneId && task.milestone === milestoneId,
  byPosition('order_milestone'),
);
const getMilestoneTasks = makeGetMilestoneTasks();

const getWithoutCompleted = select((ids?: MaybeIds) => restrictedTo(ids, (task) => !task.completed))();
const getCompleted = select((ids?: MaybeIds) => restrictedTo(ids, (task) => task.completed))();
const getSortedWithoutCompleted = select(
  (ids?: MaybeIds) => restrictedTo(ids, (task) => !task.completed),
  byPosition('order'),
)();

/** Archived ones too. */
export const makeGetMilestoneActiveTasks = () => (tasks: Tasks, milestoneId: MaybeId) =>
  getWithoutCompleted(getMilestoneTasks(tasks, milestoneId));

export const makeGetMilestoneCompletedTasks = () => (tasks: Tasks, milestoneId: MaybeId, ids?: MaybeIds) =>
  getCompleted(getMilestoneTasks(tasks, milestoneId), ids);

/** In the order of their task lists, not of the milestone. */
export const makeGetSortedMilestoneActiveTasks = () => (tasks: Tasks, milestoneId: MaybeId, ids?: MaybeIds) =>
  getSortedWithoutCompleted(getMilestoneTasks(tasks, milestoneId), ids);

export const makeGetGoalTasks = select((goalId: Id) => (task) => task.goals?.includes(goalId), byDueDate);

export const makeGetTasksByMeetingId = select(
  (meetingId: string) => (task) => task.meeting_ids?.includes(meetingId) && !isPersonalTask(task),
  byDueDate,
);

export const makeGetPersonalTasksByMeetingId = select(
  (meetingId: string) => (task) => task.meeting_ids?.includes(meetingId) && isPersonalTask(task),
  byDueDate,
);

// Subtasks

const isSubtaskOf = (taskId: MaybeId, passes: Test = () => true): Test =>
  taskId ? (task) => task.task === taskId && passes(task) : () => false;

export const makeGetTaskSubtasks = select((taskId: MaybeId) => isSubtaskOf(taskId), byPosition('order'));

export const makeGetTaskActiveSubtasks = select(
  (taskId: MaybeId) => isSubtaskOf(taskId, (task) => !task.completed),
  byPosition('order'),
);

export const makeGetTaskCompletedSubtasks = select(
  (taskId: MaybeId) => isSubtaskOf(taskId, (task) => task.completed),
  byCompletion,
);

// By state, from any list of tasks

export const makeGetOpenTasks = select(() => isOpenWork);
export const makeGetDoneTasks = select(() => isDoneWork);
/** Archived ones too. */
export const makeGetCompletedTasks = select(() => (task) => task.completed);
export const makeGetArchivedTasks = select(() => (task) => task.archived, newestArchivedFirst);
export const makeGetOpenTasksWithArchived = select(() => (task) => !task.completed);

export const makeGetSortedOpenTasks = select((projectIds?: MaybeIds) => {
  const isInProjects = isAmongProjects(projectIds);
  return (task) => isTopLevel(task) && isOpenWork(task) && isInProjects(task);
}, byDueDate);

const getOpenTasksOfParents = weakMapMemoize((tasks: Tasks, projectIds: MaybeIds) => {
  const parents = getTasksParentsMap(tasks);
  const isInProjects = isAmongProjects(projectIds);
  const getReference = (task: TaskRecord) => (task.task && parents.get(task.task)) || task;
  const passes = (task: TaskRecord) => !task.archived && !task.project_archived && isInProjects(task);
  const found = tasks.filter((task) => isLive(task) && isOpen(task) && passes(getReference(task)));
  return found.length ? sortList(found, byDueDate) : (NO_ITEMS as Tasks);
});
/** A subtask is in the project of its parent, and archived with it. */
export const makeGetSortedOpenTasksAndSubtasks = () => (tasks: Tasks, projectIds?: MaybeIds) =>
  getOpenTasksOfParents(tasks, projectIds);

// Of a user. Without a user, where that is allowed, of everybody.

export const makeGetOpenUserTasks = select(
  (userId: MaybeId) => (task) => isOpenWork(task) && isAssigned(task, userId),
  byName,
);

export const makeGetSortedOpenUserTasks = select(
  (userId: MaybeId) => (task) => isTopLevel(task) && isOpenWork(task) && isAssigned(task, userId),
  byDueDate,
);

export const makeGetSortedOpenUserProjectTasks = select(
  (userId: MaybeId, projectId: MaybeId) =>
    inProject(projectId, (task) => isTopLevel(task) && isOpenWork(task) && isAssigned(task, userId)),
  byDueDate,
);

export const makeGetSortedOpenUserTasksAndSubtasks = select(
  (userId?: MaybeId) => (task) => isOpenWork(task) && (!userId || isAssigned(task, userId)),
  byDueDate,
);

export const makeGetSortedOpenScheduledUserTasks = select(
  (userId?: MaybeId) => (task) =>
    isTopLevel(task) && isOpenWork(task) && isScheduled(task) && (!userId || isAssigned(task, userId)),
  byDueDate,
);

export const makeGetSortedOpenScheduledUserTasksAndSubtasks = select(
  (userId?: MaybeId) => (task) =>
    isOpenWork(task) && isScheduled(task) && (!userId || isAssigned(task, userId)),
  byDueDate,
);

/** The user's open tasks in the given projects, and all open personal tasks. */
export const makeGetSortedOpenUserTasksAndSubtasksWithPersonal = select(
  (userId: MaybeId, projectIds?: MaybeIds) => {
    const isInProjects = isAmongProjects(projectIds);
    return (task) =>
      isOpenWork(task) && ((isAssigned(task, userId) && isInProjects(task)) || isPersonalTask(task));
  },
  byDueDate,
);

/** What the user has completed in the given projects, and all completed personal tasks. */
export const makeGetSortedCompletedUserTasksAndSubtasksWithPersonal = select(
  (userId: MaybeId, projectIds?: MaybeIds) => {
    const isInProjects = isAmongProjects(projectIds);
    return (task) =>
      isDoneWork(task) &&
      ((userId && task.completed_by === userId && isInProjects(task)) || isPersonalTask(task));
  },
  byCompletion,
);

export const makeGetSortedCompletedUserTasks = select(
  (userId?: MaybeId) => (task) =>
    isTopLevel(task) && isDoneWork(task) && (!userId || task.completed_by === userId),
  byCompletion,
);

export const makeGetSortedCompletedUserTasksAndSubtasks = select(
  (userId: MaybeId) => (task) => isDoneWork(task) && userId && task.completed_by === userId,
  byCompletion,
);

export const makeGetSortedOpenTasksAndSubtasksCreatedBy = select((userId: MaybeId, projectIds?: MaybeIds) => {
  const isInProjects = isAmongProjects(projectIds);
  return (task) => isOpenWork(task) && userId && task.created_by === userId && isInProjects(task);
}, byDueDate);

export const makeGetSortedCompletedTasksAndSubtasksCreatedBy = select(
  (userId: MaybeId, projectIds?: MaybeIds) => {
    const isInProjects = isAmongProjects(projectIds);
    return (task) => isDoneWork(task) && userId && task.created_by === userId && isInProjects(task);
  },
  byCompletion,
);

// Personal tasks

export const makeGetPersonalTasks = select(() => isPersonalTask);
/** Archived ones not. */
export const makeGetCompletedPersonalTasks = select(() => (task) => isPersonalTask(task) && isDone(task));

const getOpenPersonalTasks = makeListSelector((keepIds: Ids) => {
  const isKept = isAmong(keepIds);
  return (task: TaskRecord) => isKept(task.id) || (isLive(task) && isPersonalTask(task) && isOpen(task));
}, oldestCreatedFirst);
/** The tasks to keep stay in any state: what the user has just ticked off doesn't vanish at once. */
export const makeGetOpenPersonalTasks = () => getOpenPersonalTasks;

// By date

export const makeGetTasksFilteredByDueDate = select(
  (range: DateRange) => (task) => testTaskDueDateFilter(range, task),
);

export const makeGetOpenTasksFilteredByDueDate = select(
  (range: DateRange) => (task) => !task.completed && testTaskDueDateFilter(range, task),
);

/** Tasks with any of their days in the range, not only those that end there. */
export const makeGetTasksFilteredByRange = select(
  (range: DateRange) => (task) => testTaskDueDateFilter(range, task, true),
);

export const makeGetTasksFilteredByCompletedOn = select(
  (range: DateRange) => (task) => task.completed_on && isInRange(task.completed_on, range),
);

// Counts

const count =
  <Args extends unknown[]>(makeSelector: () => (tasks: Tasks, ...args: Args) => Tasks) =>
  () =>
  (tasks: Tasks, ...args: Args) =>
    makeSelector()(tasks, ...args).length;

export const makeGetOpenUserTasksCount = count(makeGetOpenUserTasks);
/** Top-level tasks alone. */
export const makeGetCompletedUserTasksCount = count(makeGetSortedCompletedUserTasks);
export const makeGetTaskSubtasksCount = count(makeGetTaskSubtasks);
export const makeGetTaskCompletedSubtasksCount = count(makeGetTaskCompletedSubtasks);

const getOpenUserTasks = makeGetOpenUserTasks();
/** As of the last change to the tasks. */
const getOverdueCount = weakMapMemoize((tasks: Tasks, userId: MaybeId) => {
  const now = Date.now();
  return getOpenUserTasks(tasks, userId).filter(({ due_date }) => due_date && Date.parse(due_date) < now)
    .length;
});
export const makeGetOverdueUserTasksCount = () => getOverdueCount;

/** The projects that the tasks are in; tasks without one add an unset value. */
const getProjectsFromTasks = weakMapMemoize((tasks: Tasks) => [
  ...new Set(tasks.filter(isLive).map(({ project }) => project ?? null)),
]);
export const makeGetProjectsFromTasks = () => getProjectsFromTasks;

// The same by a list of ids that comes first

const getTasks = makeGetTasks();
const getOpenTasks = makeGetOpenTasks();
const getDoneTasks = makeGetDoneTasks();

export const makeGetResolvedTasks = () => (ids: Ids, tasks: Tasks) => getTasks(tasks, ids);
export const makeGetResolvedOpenTasks = () => (ids: Ids, tasks: Tasks) => getOpenTasks(getTasks(tasks, ids));
export const makeGetResolvedCompletedTasks = () => (ids: Ids, tasks: Tasks) =>
  getDoneTasks(getTasks(tasks, ids));

const getTaskGroupOpenTasks = makeGetTaskGroupOpenTasks();
const getCompletedProjectTasks = makeGetSortedCompletedProjectTasks();
const getArchivedProjectTasks = makeGetSortedArchivedProjectTasks();

/** The tasks of a column: of given ids, or the project's completed or archived ones, or of a task list. */
function getTaskGroupOrStaticTasks(
  tasks: Tasks,
  ids?: MaybeIds,
  taskGroupId?: MaybeId,
  staticKind?: string | null,
  projectId?: MaybeId,
  restriction?: MaybeIds,
): Tasks {
  if (ids) return getTasks(tasks, ids);
  if (staticKind && projectId) {
    if (staticKind === 'completed') return getCompletedProjectTasks(tasks, projectId, restriction);
    if (staticKind === 'archived') return getArchivedProjectTasks(tasks, projectId, restriction);
    return NO_ITEMS;
  }
  return getTaskGroupOpenTasks(tasks, taskGroupId, projectId, restriction);
}
export const makeGetTaskGroupOrStaticTasks = () => getTaskGroupOrStaticTasks;

const getIds = weakMapMemoize((tasks: Tasks) => tasks.map(({ id }) => id));
export const makeGetTaskGroupOrStaticTasksIds =
  () =>
  (...args: Parameters<typeof getTaskGroupOrStaticTasks>): Ids =>
    getIds(getTaskGroupOrStaticTasks(...args));
