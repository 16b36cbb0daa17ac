import type * as api from '@/api/task_groups';
import { createTempId } from '@/core/utils';
import { dispatchPromise, fetchResources } from '@/store';
import type { Id, TaskGroupRecord } from '@/store/records';

// The store shows each change at once; the promises settle when the service has answered.

type TaskGroupsQuery = Parameters<typeof api.fetchTaskGroups>[0];

const DEFAULT_TASK_GROUP = {
  name: '',
  order: Infinity, // last, until the service has given it its place
  project: null,
  assignees: [],
};

export const createTaskGroup = (props: Omit<Partial<TaskGroupRecord>, 'id'>): Promise<TaskGroupRecord> =>
  dispatchPromise({
    type: 'TASK_GROUP_CREATE_REQUESTED',
    payload: { taskGroup: { ...DEFAULT_TASK_GROUP, ...props, id: createTempId() } },
  });

export const fetchTaskGroups = (
  { projectId, projectIds }: TaskGroupsQuery,
  fetchAll?: boolean,
): Promise<any> => fetchResources('TASK_GROUPS_FETCH_REQUESTED', { projectId, projectIds }, fetchAll);

export const fetchTaskGroup = (taskGroupId: Id): Promise<TaskGroupRecord> =>
  dispatchPromise({ type: 'TASK_GROUP_FETCH_REQUESTED', payload: { taskGroupId } });

/** With `preventSave` only the store changes. */
export const updateTaskGroup = (
  taskGroupId: Id,
  taskGroupProps: Partial<TaskGroupRecord>,
  preventSave?: boolean,
): Promise<any> =>
  dispatchPromise({
    type: 'TASK_GROUP_UPDATE_REQUESTED',
    payload: { taskGroupId, taskGroupProps },
    preventSave,
  });

export const assignTaskGroup = (taskGroupId: Id, assignees: Id[]): Promise<any> =>
  dispatchPromise({ type: 'TASK_GROUP_ASSIGN_REQUESTED', payload: { taskGroupId, assignees } });

export const unassignTaskGroup = (taskGroupId: Id, assignees: Id[]): Promise<any> =>
  dispatchPromise({ type: 'TASK_GROUP_UNASSIGN_REQUESTED', payload: { taskGroupId, assignees } });

export const removeTaskGroup = (taskGroupId: Id): Promise<any> =>
  dispatchPromise({ type: 'TASK_GROUP_REMOVE_REQUESTED', payload: { taskGroupId } });

export const moveAllTaskGroupTasks = (
  sourceTaskGroupId: Id,
  targetTaskGroupId: Id,
  targetProjectId: Id,
): Promise<any> =>
  dispatchPromise({
    type: 'TASK_GROUP_MOVE_ALL_TASKS_REQUESTED',
    payload: { sourceTaskGroupId, targetTaskGroupId, targetProjectId },
  });
