import { fetchTask, moveTask, updateTask } from '@/domain/tasks/actions';
import { getTaskOrderProp } from '@/domain/tasks/board';
import { getTask } from '@/domain/accessors';
import type { Id, TaskRecord } from '@/store/records';

/** Where a task was on a board, or where it was dropped. */
export interface TaskMovePosition {
  /** the task's, on the position that it left */
  id?: Id;
  index?: number;
  /** its place in the column's order; unset in a column without one */
  order?: number;
  /** the column */
  groupId?: Id | null;
  /** unset for a column that stands for properties of its tasks, such as a due date */
  groupType?: 'task_group' | 'milestone';
  /** what a task takes on in this column */
  groupTaskProps?: Partial<TaskRecord>;
  milestoneId?: Id | null;
  completed?: boolean;
  archived?: boolean;
}

/**
 * Moves a task to where it was dropped. The service hears of a new status first and of the new place after it;
 * without `save` only the store changes.
 */
export async function moveTaskTo(
  source: TaskMovePosition & { id: Id },
  target: TaskMovePosition,
  save: boolean,
): Promise<void> {
  const { groupType, groupId, groupTaskProps } = target;
  if (groupTaskProps && !groupType) {
    // A task changes its project in no such way: the service would take the request and do nothing.
    const { project: _project, ...props } = groupTaskProps;
    if (Object.keys(props).length) await updateTask(source.id, props, !save);
    return;
  }

  const status = getStatusChange(source, target);
  const field = getTaskOrderProp(groupType);
  const moved = field && (source.order !== target.order || source.groupId !== target.groupId);

  if (!save) {
    const place = moved && groupType ? { [field]: target.order, [groupType]: groupId } : {};
    await updateTask(source.id, { ...status, ...place }, true);
    return;
  }
  if (Object.keys(status).length) await updateTask(source.id, status);
  if (moved && groupType && groupId && target.order !== undefined) {
    await moveTask(source.id, { type: groupType, id: groupId, order: target.order });
  }
}

function getStatusChange(source: TaskMovePosition, target: TaskMovePosition): Partial<TaskRecord> {
  const now = new Date().toISOString();
  const change: Partial<TaskRecord> = {};
  if ('milestoneId' in target && target.milestoneId !== source.milestoneId) {
    change.milestone = target.milestoneId || null;
  }
  if (!source.completed && target.completed) Object.assign(change, { completed: true, completed_on: now });
  if (source.completed && !target.completed && !target.archived) {
    Object.assign(change, { completed: false, completed_on: null });
  }
  if (!source.archived && target.archived) Object.assign(change, { archived: true, archived_at: now });
  if (source.archived && !target.archived) change.archived = false;
  return change;
}

/**
 * The tasks of a list that may name some by id alone. Missing ones are fetched, and then a promise of all comes
 * back; with `onlyResolved` those at hand come back at once.
 */
export function resolveTasks(
  items: readonly (TaskRecord | Id | null | undefined)[],
  asPromise?: boolean,
  onlyResolved?: boolean,
): TaskRecord[] | Promise<TaskRecord[]> {
  const ids = items.flatMap((item) => (item ? [typeof item === 'string' ? item : item.id] : []));
  const tasks = ids.map((id) => getTask(id) ?? fetchTask(id));
  const found = tasks.filter((task): task is TaskRecord => !(task instanceof Promise));
  if (onlyResolved) {
    for (const task of tasks) if (task instanceof Promise) task.catch(() => undefined); // its record tells
    return found;
  }
  return asPromise || found.length < tasks.length ? Promise.all(tasks) : found;
}
