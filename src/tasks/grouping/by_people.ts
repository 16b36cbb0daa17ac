import type { LabelRecord, UserRecord } from '@/store/records';
import { byId, collect, DERIVED, type NewGroup, type Tasks } from './collect';
import type { TaskProps, ViewTaskGroup } from './group';
import { sortTaskGroupsByName } from './sort';

type Members = readonly { id: string; name?: string; color?: string }[];

/** Tasks with exactly the same people, or the same tags, in one group. */
function groupBySet(
  tasks: Tasks,
  field: 'assignees' | 'labels',
  members: Members,
  removedName: string,
  unassigned: string,
  baseProps?: TaskProps,
): ViewTaskGroup[] {
  const known = byId(members);
  const getIds = (ids: readonly string[] | undefined) =>
    ids && ids.length > 1 ? [...ids].sort() : (ids ?? []);
  return collect(
    tasks,
    (task) => getIds(task[field]).join('.') || 'unassigned',
    (id, task): NewGroup => {
      const ids = [...getIds(task[field])];
      return {
        ...DERIVED,
        id,
        name: ids.length ? ids.map((each) => known.get(each)?.name || removedName).join(', ') : unassigned,
        ...(ids.length && { color: known.get(ids[0]!)?.color }),
        defaultTaskProps: { [field]: ids, ...baseProps },
        taskProps: { [field]: ids },
      };
    },
  );
}

interface AssigneeOptions {
  baseProps?: TaskProps;
  users: readonly UserRecord[];
  unassigned: string;
}

/** One group for each set of people who share tasks. */
export const getAssigneeTaskGroups = (
  tasks: Tasks,
  { baseProps, users, unassigned }: AssigneeOptions,
): ViewTaskGroup[] =>
  sortTaskGroupsByName(groupBySet(tasks, 'assignees', users, 'Removed User', unassigned, baseProps));

interface LabelOptions {
  baseProps?: TaskProps;
  labels: readonly LabelRecord[];
  unassigned: string;
}

/** One group for each set of tags that tasks carry together; the built-in tags come first. */
export function getLabelTaskGroups(
  tasks: Tasks,
  { baseProps, labels, unassigned }: LabelOptions,
): ViewTaskGroup[] {
  const builtIn = new Set(labels.filter((label) => label.default).map(({ id }) => id));
  const groups = groupBySet(tasks, 'labels', labels, 'Removed Tag', unassigned, baseProps);
  return sortTaskGroupsByName(
    groups.map((group) => (builtIn.has(group.id) ? { ...group, defaultLabel: true } : group)),
  );
}

interface UserOptions {
  baseProps?: TaskProps;
  users: readonly UserRecord[];
  includeCompleted?: boolean;
}

/** One group for each member: the open tasks of theirs, shared ones too, and what they have completed. */
export function getUserTaskGroups(
  tasks: Tasks,
  { baseProps, users, includeCompleted }: UserOptions,
): ViewTaskGroup[] {
  const groups = users.map(({ id, name = '', color }) => ({
    ...DERIVED,
    id,
    name,
    color,
    tasks: [] as Tasks[number][],
    defaultTaskProps: { assignees: [id], ...baseProps },
    taskProps: { assignees: [id] },
  }));
  const known = byId(groups);
  for (const task of tasks) {
    if (task.removed || (task.completed && !includeCompleted)) continue;
    const owners = task.completed ? [task.completed_by ?? ''] : (task.assignees ?? []);
    for (const owner of owners) known.get(owner)?.tasks.push(task);
  }
  return groups;
}
