import { ARCHIVED_TASK_GROUP, COMPLETED_TASK_GROUP } from '@/core/constants';
import type { Id, MilestoneRecord, ProjectRecord, TaskGroupRecord, TaskRecord } from '@/store/records';
import { byId, collect, DERIVED, makeGetOwner, type NewGroup, type Tasks } from './collect';
import type { TaskProps, ViewTaskGroup } from './group';
import { filterHiddenGroupsWithoutTasks } from './sort';

interface Options {
  baseProps?: TaskProps;
  /** all tasks of the screen before it filters them: parents are looked up there */
  screenTasks: Tasks;
}

interface MilestoneOptions extends Options {
  milestones: readonly MilestoneRecord[];
  /** also lists without tasks, in the given order */
  includeAll?: boolean;
}

/** By list or milestone. */
export function getMilestoneTaskGroups(
  tasks: Tasks,
  { baseProps, screenTasks, milestones, includeAll }: MilestoneOptions,
): ViewTaskGroup[] {
  const makeGroup = ({ id, name = '', ...milestone }: MilestoneRecord): NewGroup => ({
    ...DERIVED,
    id,
    name,
    milestone: milestone.is_list ? false : id,
    static: false,
    draggable: true,
    order: milestone.order,
    groupType: 'milestone',
    color: milestone.color,
    assignees: milestone.assignees,
    hidden: milestone.hidden,
    project: milestone.project,
    defaultTaskProps: { milestone: id, project: milestone.project, ...baseProps },
    taskProps: { milestone: id },
  });
  const known = byId(milestones);
  const getOwner = makeGetOwner(screenTasks);
  return collect(
    tasks,
    (task) => getOwner(task).milestone,
    (id) => {
      const milestone = known.get(id);
      return milestone && makeGroup(milestone);
    },
    includeAll ? [...known.values()].map(makeGroup) : [],
  );
}

interface NoListOptions extends Options {
  name: string;
  isListShown: (id: Id) => boolean;
}

/** The project's tasks in none of the lists on the screen: a screen by lists would hide them. */
export function getNoListTaskGroup(
  tasks: Tasks,
  { baseProps, screenTasks, name, isListShown }: NoListOptions,
): ViewTaskGroup {
  const isInList = ({ milestone }: TaskRecord) => !!milestone && isListShown(milestone);
  const getOwner = makeGetOwner(screenTasks);
  return {
    ...DERIVED,
    id: 'noList',
    name,
    defaultTaskProps: baseProps,
    tasks: tasks.filter((task) => (task.task_group || task.task) && !isInList(getOwner(task))),
  };
}

interface ProjectOptions extends Options {
  projects: readonly (ProjectRecord | undefined)[];
}

export function getProjectTaskGroups(
  tasks: Tasks,
  { baseProps, screenTasks, projects }: ProjectOptions,
): ViewTaskGroup[] {
  const known = byId(projects);
  const getOwner = makeGetOwner(screenTasks);
  return collect(
    tasks,
    (task) => getOwner(task).project,
    (id) => {
      const project = known.get(id);
      return (
        project && {
          ...DERIVED,
          id,
          name: project.name ?? '',
          static: false,
          draggable: true,
          color: project.color,
          project: id,
          defaultTaskProps: { project: id, ...baseProps },
          taskProps: { project: id },
        }
      );
    },
  );
}

interface StatusOptions extends Options {
  taskGroups: readonly TaskGroupRecord[];
  /** whether a status that is not among them is gone, rather than on its way */
  areStatusesLoaded?: boolean;
  /** with more than one, statuses of the same name are one group */
  selectedProjects?: readonly unknown[];
  /** empty groups that are hidden from one of these are left out */
  hiddenFor?: readonly (Id | null | undefined)[];
  showCompleted?: boolean;
  showArchived?: boolean;
  captions: { completed: string; archived: string };
}

/** By status: the open tasks, and behind them, when they are shown, the completed and the archived ones. */
export function getStatusTaskGroups(
  tasks: Tasks,
  { screenTasks, showCompleted, showArchived, captions, ...options }: StatusOptions,
): ViewTaskGroup[] {
  const getOwner = makeGetOwner(screenTasks);
  const getStatusId = makeGetStatusId(options);
  const tasksOf = new Map<Id, TaskRecord[]>();
  for (const task of tasks) {
    const owner = getOwner(task);
    if (!owner.task_group || owner.archived || owner.completed) continue;
    const statusId = getStatusId(owner);
    const siblings = tasksOf.get(statusId);
    if (siblings) siblings.push(task);
    else tasksOf.set(statusId, [task]);
  }

  const isOfMany = (options.selectedProjects?.length ?? 0) > 1;
  const groups = isOfMany ? mergeByName(tasksOf, options) : listStatuses(tasksOf, options);
  const closing = { groupType: 'task_group', project: options.baseProps?.project } as const;
  if (showCompleted) {
    const completed = tasks.filter((task) => task.completed && !task.archived);
    groups.push({ ...COMPLETED_TASK_GROUP, ...closing, name: captions.completed, tasks: completed });
  }
  if (showArchived) groups.push({ ...closing, ...getArchivedTaskGroup(tasks, captions.archived) });
  return groups;
}

export const getArchivedTaskGroup = (tasks: Tasks, name: string): ViewTaskGroup => ({
  ...ARCHIVED_TASK_GROUP,
  name,
  tasks: tasks.filter((task) => task.archived),
});

/** A task that comes back from the archive may name a status that was deleted: it shows in its project's first. */
function makeGetStatusId({
  taskGroups,
  areStatusesLoaded,
}: Pick<StatusOptions, 'taskGroups' | 'areStatusesLoaded'>) {
  const known = new Set<Id>();
  const firstOf = new Map<Id | null | undefined, Id>();
  for (const { id, project } of taskGroups) {
    known.add(id);
    if (!firstOf.has(project)) firstOf.set(project, id);
  }
  return ({ task_group, project }: TaskRecord): Id => {
    const isGone = areStatusesLoaded && !known.has(task_group!);
    return (isGone && firstOf.get(project)) || task_group!;
  };
}

type TasksOf = ReadonlyMap<Id, Tasks>;
type Statuses = Pick<StatusOptions, 'baseProps' | 'taskGroups' | 'hiddenFor'>;

const listStatuses = (
  tasksOf: TasksOf,
  { baseProps, taskGroups, hiddenFor = [] }: Statuses,
): ViewTaskGroup[] =>
  filterHiddenGroupsWithoutTasks(
    taskGroups.map(({ id, name = '', rollup, color, order, assignees, hidden, project }) => ({
      id,
      name,
      groupType: 'task_group',
      rollup,
      color,
      order,
      assignees,
      hidden,
      project,
      draggable: true,
      defaultTaskProps: { task_group: id, project, ...baseProps },
      tasks: tasksOf.get(id) ?? [],
    })),
    ...hiddenFor,
  );

/** A group of many projects' statuses is named after the first. */
function mergeByName(tasksOf: TasksOf, { baseProps, taskGroups }: Statuses): ViewTaskGroup[] {
  const groups = new Map<string, ViewTaskGroup & { tasks: TaskRecord[] }>();
  for (const { id, name = '', project, color, hidden } of taskGroups) {
    if (!groups.has(name)) {
      groups.set(name, {
        id,
        name,
        static: true,
        draggable: false,
        groupType: 'task_group',
        project,
        color,
        hidden,
        defaultTaskProps: { task_group: id, project, ...baseProps },
        tasks: [],
      });
    }
    const { tasks } = groups.get(name)!;
    for (const task of tasksOf.get(id) ?? []) tasks.push(task);
  }
  return [...groups.values()].filter(({ tasks }) => tasks.length > 0);
}
