import type { TaskRecord } from '@/store/records';

type MaybeTask = TaskRecord | null | undefined;

/**
 * Whether the store holds the task itself, and not a mark in its place: of one that is removed, refused or still waits
 * for its first answer. A task may have no name.
 */
export const isTaskThere = (task: MaybeTask): task is TaskRecord =>
  !!task && !task.removed && !task.error && (!task.loading || task.name !== undefined);

/** The user's own to-do, which belongs to no project's list. */
export const isPersonalTask = (task: MaybeTask): boolean =>
  !!task && !task.error && !!task.name && !task.task_group && !task.task && task.accessible !== false;

export const isSubtaskTask = (task: MaybeTask): boolean => !!task?.task;

const NOT_ON_SUBTASKS = ['start_date', 'reminder', 'rule'];
const ONLY_IN_TASK_LISTS = [
  'milestone',
  'task_group',
  'story_points',
  'fields',
  'archived',
  'dependency',
  'linked_tasks',
  'goals',
  'hidden',
];

/** Whether tasks of this kind have the property at all. */
export function canSetTaskProp(task: TaskRecord, property: string): boolean {
  const isSubtask = isSubtaskTask(task);
  if (property === 'task') return isSubtask;
  if (property === 'assignees') return !isPersonalTask(task);
  if (NOT_ON_SUBTASKS.includes(property)) return !isSubtask;
  return !ONLY_IN_TASK_LISTS.includes(property) || !(isSubtask || isPersonalTask(task));
}
