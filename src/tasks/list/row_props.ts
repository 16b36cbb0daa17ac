import type { TaskRecord } from '@/store/records';
import type { TaskListItemProps } from './task_row';

/** All that a row shows of its task. */
export const getRowProps = (task: TaskRecord): TaskListItemProps => ({
  id: task.id,
  task: task.task,
  name: task.name,
  completed: task.completed,
  completedBy: task.completed_by,
  completedOn: task.completed_on,
  dueDate: task.due_date,
  niceId: task.nice_id,
  taskGroup: task.task_group,
  labels: task.labels,
  hidden: task.hidden,
  comments: task.comments,
  rule: task.rule,
  projectId: task.project,
  users: task.assignees,
});
