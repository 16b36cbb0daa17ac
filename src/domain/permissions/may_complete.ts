import { useContext } from 'react';
import { RolesAndPermissionsContext } from '@/domain/permissions/provider';
import { isSubtaskTask } from '@/domain/tasks/kinds';
import type { TaskRecord } from '@/store/records';

/** Tells whether the user may finish a task and open it again: by the role, or since they have made it or do it. */
export function useMayComplete(): (task: TaskRecord) => boolean {
  const service = useContext(RolesAndPermissionsContext);
  return (task) => {
    const permission = isSubtaskTask(task) ? 'completeSubtask' : 'completeTask';
    return service?.canUser(permission, [task.created_by, ...(task.assignees ?? [])]) ?? false;
  };
}
