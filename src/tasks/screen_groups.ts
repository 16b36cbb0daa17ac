import { makeListSelector, NO_ITEMS } from '@/domain/list_selector';
import { makeBoardOrder } from '@/domain/tasks/board';
import type {
  CustomFieldRecord,
  Id,
  LabelRecord,
  MilestoneRecord,
  ProjectRecord,
  TaskGroupRecord,
  TaskRecord,
  UserRecord,
} from '@/store/records';
import {
  getArchivedTaskGroup,
  getAssigneeTaskGroups,
  getCustomFieldTaskGroups,
  getDateCompletedTaskGroups,
  getDateTaskGroups,
  getLabelTaskGroups,
  getMilestoneTaskGroups,
  getNoListTaskGroup,
  getPersonalTaskGroup,
  getProjectTaskGroups,
  getStatusTaskGroups,
  getUserTaskGroups,
  keepGroups,
  type TaskProps,
  type ViewTaskGroup,
} from './grouping';
import type { TaskGroupBy } from './view/config';

/** Whose tasks a screen shows. "projectCalendar" is for a filter beside a project's calendar. */
export type TasksScreenType = 'user' | 'team' | 'project' | 'workloads' | 'projectCalendar';

/** By the ids of the groups that have no record to name them. */
export const CAPTION_KEYS = {
  overdue: 'task:byDate.Overdue',
  startToday: 'task:byDate.Start Today',
  today: 'task:byDate.Due Today',
  thisWeek: 'task:byDate.Due This Week',
  thisMonth: 'task:byDate.Due This Month',
  other: 'task:byDate.Due Later',
  noDueDate: 'task:byDate.Unscheduled',
  todayCompleted: 'task:byDate.Completed Today',
  yesterdayCompleted: 'task:byDate.Completed Yesterday',
  thisWeekCompleted: 'task:byDate.Completed This Week',
  thisMonthCompleted: 'task:byDate.Completed This Month',
  allCompleted: 'task:byDate.All Completed',
  personal: 'common:Personal',
  unassigned: 'common:Not Assigned',
  noList: 'common:No List',
  completed: 'common:Completed',
  archived: 'common:Archived',
} as const;
export type Captions = Readonly<Record<keyof typeof CAPTION_KEYS, string>>;

const all = () => () => true;
const BOARD_ORDERS = {
  taskGroup: makeListSelector<TaskRecord, []>(all, makeBoardOrder('task_group')),
  milestone: makeListSelector<TaskRecord, []>(all, makeBoardOrder('milestone')),
  other: makeListSelector<TaskRecord, []>(all, makeBoardOrder(null)),
};
/** In the order of what the tasks are grouped by. After a change it sorts the changed tasks alone. */
export const sortForBoard = (tasks: readonly TaskRecord[], groupBy: string | undefined) =>
  (groupBy === 'taskGroup' || groupBy === 'milestone' ? BOARD_ORDERS[groupBy] : BOARD_ORDERS.other)(tasks);

const GROUPINGS: readonly string[] = [
  'project',
  'assignees',
  'dueDate',
  'labels',
  'milestone',
  'taskGroup',
] satisfies TaskGroupBy[];

/**
 * What a screen groups its tasks by. A saved view may name a custom field that is gone, or be of a kind without groups:
 * a project shows its statuses then, and other screens go by date.
 */
export function getShownGroupBy(
  groupBy: TaskGroupBy | undefined,
  tasksScreenType: TasksScreenType,
  customFields: readonly CustomFieldRecord[],
): TaskGroupBy | undefined {
  const isKnown = !!groupBy && (GROUPINGS.includes(groupBy) || customFields.some(({ id }) => id === groupBy));
  if (isKnown) return groupBy;
  return tasksScreenType === 'project' || tasksScreenType === 'projectCalendar' ? 'taskGroup' : undefined;
}

export interface ScreenGroupsInput {
  tasksScreenType: TasksScreenType;
  groupBy: TaskGroupBy | null | undefined;
  /** filtered and in the order of the board */
  tasks: readonly TaskRecord[];
  isSearched?: boolean;
  /** before filtering */
  screenTasks: readonly TaskRecord[];
  baseProps?: TaskProps;
  users: readonly UserRecord[];
  milestones: readonly MilestoneRecord[];
  /** whether a list that is not among them is not shown to the user, rather than on its way */
  areListsLoaded?: boolean;
  /** live ones of the screen's projects */
  taskGroups: readonly TaskGroupRecord[];
  /** the same for statuses */
  areStatusesLoaded?: boolean;
  /** the user's roles: statuses that are hidden from one show only when they have tasks */
  hiddenFor?: readonly (Id | null | undefined)[];
  labels: readonly LabelRecord[];
  customFields: readonly CustomFieldRecord[];
  /** those that are selected */
  projects: readonly ProjectRecord[];
  selectedProjects: readonly Id[];
  /** the one project of the screen */
  projectId?: Id;
  showCompleted?: boolean;
  showArchived?: boolean;
  captions: Captions;
  formatDate: (date: string | number) => string;
  /** groups by date are worked out anew when this changes */
  quarterHour: number;
}

/**
 * A function that gives the groups of a screen. Groups, and what they hold, stay the same while nothing changes in
 * them. A task that only looks different takes its old place without any grouping.
 */
export function makeGetScreenGroups(): (input: ScreenGroupsInput) => Groups {
  let last: { input: ScreenGroupsInput; groups: Groups } | undefined;
  return (input) => {
    const groups =
      (last && replaceTasks(last.groups, last.input, input)) ??
      keepGroups(last?.groups ?? NO_ITEMS, getScreenGroups(input));
    last = { input, groups };
    return groups;
  };
}

type Groups = readonly ViewTaskGroup[];
type Tasks = readonly TaskRecord[];

/** Fields that tiles show and by which nothing is grouped. */
const LOOKS: ReadonlySet<string> = new Set([
  'name',
  'description',
  'order',
  'order_milestone',
  'comments',
  'attachments',
  'documents',
  'checklists',
  'total_subtasks',
  'completed_subtasks',
  'tracked_time',
  'story_points',
  'banner',
  'reminder',
  'rule',
] satisfies (keyof TaskRecord)[]);

/** The groups of before with the new tasks, or null when the tasks must be grouped anew. */
function replaceTasks(groups: Groups, before: ScreenGroupsInput, after: ScreenGroupsInput): Groups | null {
  const { tasks, screenTasks, ...others } = after;
  const isSame = (Object.keys(others) as (keyof typeof others)[]).every((key) => before[key] === after[key]);
  // Parents may be hidden by the filter and still say where their subtasks are.
  if (!isSame || !findReplaced(before.screenTasks, screenTasks)) return null;
  const replaced = findReplaced(before.tasks, tasks);
  if (!replaced?.size) return replaced && groups;
  return groups.map((group) =>
    group.tasks.some((task) => replaced.has(task))
      ? { ...group, tasks: group.tasks.map((task) => replaced.get(task) ?? task) }
      : group,
  );
}

/** With more, to group them anew is as quick. */
const MOST_REPLACED = 50;

/** The tasks that only look different now, by what they were; null when there are other changes. */
function findReplaced(before: Tasks, after: Tasks): Map<TaskRecord, TaskRecord> | null {
  const replaced = new Map<TaskRecord, TaskRecord>();
  if (before === after) return replaced;
  if (before.length !== after.length) return null;
  for (let place = 0; place < after.length; place += 1) {
    const old = before[place]!;
    const now = after[place]!;
    if (old === now) continue;
    if (replaced.size === MOST_REPLACED) return null;
    const fields = Object.keys({ ...old, ...now }) as (keyof TaskRecord)[];
    if (!fields.every((field) => old[field] === now[field] || LOOKS.has(field))) return null;
    replaced.set(old, now);
  }
  return replaced;
}

function getScreenGroups(input: ScreenGroupsInput): ViewTaskGroup[] {
  const groups = getAllGroups(input);
  // Who searches wants to see what was found, not all the columns on the way there.
  return input.isSearched ? groups.filter(({ tasks }) => tasks.length > 0) : groups;
}

function getAllGroups(input: ScreenGroupsInput): ViewTaskGroup[] {
  const { tasksScreenType, tasks, baseProps, users, showCompleted, captions } = input;
  if (tasksScreenType === 'workloads') {
    return getUserTaskGroups(tasks, { baseProps, users, includeCompleted: showCompleted });
  }
  const groups = groupByChoice(input);
  if (tasksScreenType !== 'user') return groups;
  const personal = getPersonalTaskGroup(tasks, captions.personal);
  return personal.tasks.length ? [personal, ...groups] : groups;
}

function groupByChoice(input: ScreenGroupsInput): ViewTaskGroup[] {
  const { tasksScreenType, groupBy, tasks, captions, customFields, formatDate } = input;
  const { unassigned } = captions;
  switch (groupBy) {
    case 'project':
      return getProjectTaskGroups(tasks, input);
    case 'assignees':
      return getAssigneeTaskGroups(tasks, { ...input, unassigned });
    case 'dueDate':
      return groupByDate(input);
    case 'labels':
      return getLabelTaskGroups(tasks, { ...input, unassigned });
    case 'milestone':
      return groupByList(input);
    case 'taskGroup':
      return getStatusTaskGroups(tasks, input);
  }
  const field = customFields.find(({ id }) => id === groupBy);
  if (field) return getCustomFieldTaskGroups(tasks, { ...input, field, formatDate, unassigned });
  return tasksScreenType === 'team' || tasksScreenType === 'user' ? groupByDate(input) : [];
}

function groupByList(input: ScreenGroupsInput): ViewTaskGroup[] {
  const { tasks, projectId, captions, areListsLoaded } = input;
  const lists = getMilestoneTaskGroups(tasks, { ...input, includeAll: !!projectId });
  const ids = new Set(lists.map(({ id }) => id));
  // A list may be hidden from the user, or archived, while its tasks are not.
  const isListShown = (id: Id) => !areListsLoaded || ids.has(id);
  const noList = getNoListTaskGroup(tasks, { ...input, name: captions.noList, isListShown });
  return noList.tasks.length ? [...lists, noList] : lists;
}

function groupByDate(input: ScreenGroupsInput): ViewTaskGroup[] {
  const { tasksScreenType, tasks, showCompleted, showArchived, captions } = input;
  const open = getDateTaskGroups(tasks, { ...input, withStartToday: tasksScreenType === 'user' });
  const completed = showCompleted ? getDateCompletedTaskGroups(tasks, input) : [];
  const archived = showArchived ? [getArchivedTaskGroup(tasks, captions.archived)] : [];
  return [...open, ...completed, ...archived.filter((group) => group.tasks.length)];
}
