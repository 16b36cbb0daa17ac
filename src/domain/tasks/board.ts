import { type Order, sortList } from '@/domain/order';
import { compareTexts, toPosition } from '@/domain/sorting';
import { byCompletion } from '@/domain/tasks/orders';
import type { TaskRecord } from '@/store/records';

/** What the columns of a board stand for; other groupings than these two have no order of their own. */
export type GroupType = string | null | undefined;

export function getTaskOrderProp(groupType: GroupType): 'order' | 'order_milestone' | undefined {
  if (groupType === 'milestone') return 'order_milestone';
  if (groupType === 'task_group') return 'order';
  return undefined;
}

/**
 * Whether a task has a place of its own in its column, which a drag can change. Subtasks stand behind their parent,
 * completed and archived tasks by date below the open ones.
 */
export const hasOwnPlace = ({ task, completed, archived }: TaskRecord): boolean =>
  !task && !completed && !archived;

/**
 * As a board shows tasks: open ones with their subtasks behind them, then completed ones, the last completed first,
 * then archived ones.
 */
export function makeBoardOrder(groupType: GroupType): Order<TaskRecord> {
  const field = getTaskOrderProp(groupType);
  const getNumber = field && ((task: TaskRecord) => toPosition(task[field]));
  return {
    getNumber,
    members: { getHeadId: (task) => task.task, getNumber },
    // Sorted before they are parted: an open subtask keeps the place of a parent that is completed.
    finish: (families) => {
      if (!families.some((task) => task.archived || task.completed)) return families;
      const open = families.filter((task) => !task.archived && !task.completed);
      const completed = families.filter((task) => !task.archived && task.completed);
      const archived = families.filter((task) => task.archived);
      return [
        ...open,
        ...sortList(completed, byCompletion),
        ...archived.sort((a, b) => compareTexts(b.nice_id ?? '', a.nice_id ?? '')),
      ];
    },
  };
}

/** Sorts the given list itself. */
export function sortTasks(tasks: TaskRecord[], groupType: GroupType): TaskRecord[] {
  sortList(tasks, makeBoardOrder(groupType)).forEach((task, index) => {
    tasks[index] = task;
  });
  return tasks;
}
