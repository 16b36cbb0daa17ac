import type { Order } from '@/domain/order';
import { compareNumbers, compareTexts, sortWithinGroups, toPosition, toTime } from '@/domain/sorting';
import type { TaskRecord } from '@/store/records';

// The orders of the task selectors. A board has its own, in `board.ts`.

export const byPosition = (field: 'order' | 'order_milestone'): Order<TaskRecord> => {
  const getNumber = (task: TaskRecord) => toPosition(task[field]);
  return { getNumber, members: { getHeadId: (task) => task.task, getNumber } };
};

const lower = (text: string | undefined) => (text ?? '').toLowerCase();

/** The next due first; subtasks in their own order behind their parent. */
export const byDueDate: Order<TaskRecord> = {
  getNumber: (task) => toTime(task.due_date, Infinity),
  getSecondNumber: (task) => toTime(task.created_at, Infinity),
  compare: (a, b) =>
    compareTexts(lower(a.nice_id), lower(b.nice_id)) || compareTexts(lower(a.name), lower(b.name)),
  members: byPosition('order').members,
  // Subtasks of one absent parent stand by their dates too, but among themselves in their own order.
  finish: (tasks) =>
    sortWithinGroups(
      tasks,
      ({ task }) => task,
      (a, b) => compareNumbers(toPosition(a.order), toPosition(b.order)),
    ),
};

const newestFirst = (field: 'completed_on' | 'archived_at', missing: number): Order<TaskRecord> => ({
  getNumber: (task) => -toTime(task[field], missing),
});

/** The last completed first; one without a date was completed just now. */
export const byCompletion = newestFirst('completed_on', Infinity);
export const newestCompletedFirst = newestFirst('completed_on', -Infinity);
export const newestArchivedFirst = newestFirst('archived_at', -Infinity);

export const oldestCreatedFirst: Order<TaskRecord> = {
  getNumber: (task) => toTime(task.created_at, Infinity),
};

export const byName: Order<TaskRecord> = {
  compare: (a, b) => compareTexts(a.name ?? '', b.name ?? ''),
};
