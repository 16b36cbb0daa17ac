import { canSetTaskProp, isSubtaskTask } from '@/domain/tasks/kinds';
import type { PermissionsService } from '@/domain/permissions/service';
import type { TaskRecord } from '@/store/records';

/** What the menu of a task's row offers, in its order. */
export const TASK_ACTIONS = {
  details: 'Details',
  edit: 'Edit Name',
  dueDate: 'Set Due Date',
  startDate: 'Set Start Date',
  reminder: 'Set Reminder',
  recurring: 'Recurring',
  assignees: 'Manage Assignees',
  milestone: 'Tie to a Milestone',
  task: 'Task dependency',
  tags: 'Tags',
  visibility: 'Visibility',
  delete: 'Delete',
} as const;
export type TaskAction = keyof typeof TASK_ACTIONS;

const ALL = Object.keys(TASK_ACTIONS) as TaskAction[];
const FEW: TaskAction[] = ['details', 'edit', 'assignees', 'dueDate', 'delete'];

/** No more than the task's own screen lets the user do. */
export function getTaskActions(
  task: TaskRecord,
  permissions: Pick<PermissionsService, 'canUser'> | null,
  isFull?: boolean,
): TaskAction[] {
  const can = (permission: Parameters<PermissionsService['canUser']>[0]) =>
    !!permissions?.canUser(permission, task.created_by);
  const canEdit = can('editTask');
  const canEditDates = can('editTaskDates');
  const allowed: Record<TaskAction, boolean> = {
    details: true,
    edit: canEdit,
    dueDate: canEditDates,
    startDate: canEditDates && canSetTaskProp(task, 'start_date'),
    reminder: canEditDates && canSetTaskProp(task, 'reminder'),
    recurring: canEditDates && canSetTaskProp(task, 'rule'),
    assignees:
      can(isSubtaskTask(task) ? 'assignToSubtask' : 'assignToTask') && canSetTaskProp(task, 'assignees'),
    milestone: canEdit && canSetTaskProp(task, 'milestone') && !task.archived,
    task: canEdit && canSetTaskProp(task, 'dependency'),
    tags: canEdit,
    visibility: can('hideTask') && canSetTaskProp(task, 'hidden'),
    delete: can('removeTask'),
  };
  return (isFull ? ALL : FEW).filter((action) => allowed[action]);
}
