import type * as api from '@/api/tasks';
import { createTempId } from '@/core/utils';
import { dispatchPromise, fetchResources } from '@/store';
import { getCurrentUserId } from '@/store/accessors';
import type { Id, TaskRecord } from '@/store/records';

// The store shows each change at once. The promises settle when the service has answered, and with
// `preventSave` at once, since then the service isn't asked.

interface TaskProps<Props> {
  id: Id;
  props: Props;
}
interface TaskAssignees {
  id: Id;
  assignees: Id[];
}
interface TaskLabels {
  id: Id;
  labels: Id[];
}

const DEFAULT_TASK = {
  archived: false,
  assignees: [],
  labels: [],
  fields: [],
  documents: [],
  comments: 0,
  completed: false,
  completed_subtasks: 0,
  name: '',
  order: Infinity, // last, until the service has given the task its place
  total_subtasks: 0,
  meeting_ids: [],
};

const makeTask = (props: api.NewTask, createdAt: number) => ({
  ...DEFAULT_TASK,
  ...props,
  id: createTempId(),
  created_by: getCurrentUserId(),
  created_at: new Date(createdAt).toISOString(),
});

export const createTask = (props: api.NewTask): Promise<TaskRecord> =>
  dispatchPromise({ type: 'TASK_CREATE_REQUESTED', payload: { task: makeTask(props, Date.now()) } });

/** Created a millisecond apart, so that they keep their order when sorted by age. */
export function createTasks(propsList: api.NewTask[], preventSave?: boolean): Promise<any> {
  const now = Date.now();
  const createProps = propsList.map((props, index) => makeTask(props, now + index));
  return dispatchPromise({ type: 'TASKS_CREATE_REQUESTED', payload: { createProps }, preventSave });
}

export const fetchTasks = (params: Parameters<typeof api.fetchTasks>[0], fetchAll?: boolean): Promise<any> =>
  fetchResources('TASKS_FETCH_REQUESTED', { ...params }, fetchAll);

export const fetchTask = (taskId: Id): Promise<TaskRecord> =>
  dispatchPromise({ type: 'TASK_FETCH_REQUESTED', payload: { taskId } });

/** With `preventSave` only the store changes, in any field. */
export function updateTask(
  taskId: Id,
  taskProps: Partial<TaskRecord>,
  preventSave: true,
): Promise<TaskRecord | undefined>;
export function updateTask(
  taskId: Id,
  taskProps: api.TaskChange,
  preventSave?: boolean,
): Promise<TaskRecord | undefined>;
export function updateTask(taskId: Id, taskProps: Partial<TaskRecord>, preventSave?: boolean) {
  return dispatchPromise({ type: 'TASK_UPDATE_REQUESTED', payload: { taskId, taskProps }, preventSave });
}

export const updateTasks = (updatePairs: TaskProps<api.TaskChange>[], preventSave?: boolean): Promise<any> =>
  dispatchPromise({ type: 'TASKS_UPDATE_REQUESTED', payload: { updatePairs }, preventSave });

/** The store learns the new place from the service's events. */
export const moveTask = (taskId: Id, moveProps: api.MoveProps, preventSave?: boolean): Promise<any> =>
  dispatchPromise({ type: 'TASK_MOVE_REQUESTED', payload: { taskId, moveProps }, preventSave });

export const moveTasks = (taskIds: Id[], moveProps: api.MoveProps, preventSave?: boolean): Promise<any> =>
  dispatchPromise({ type: 'TASKS_MOVE_REQUESTED', payload: { taskIds, moveProps }, preventSave });

export const removeTask = (taskId: Id): Promise<any> =>
  dispatchPromise({ type: 'TASK_REMOVE_REQUESTED', payload: { taskId } });

export const removeTasks = (selection: {
  project_id?: Id;
  archived?: boolean;
  task_ids?: Id[];
}): Promise<any> => {
  const { project_id, archived, task_ids } = selection;
  return dispatchPromise({ type: 'TASKS_REMOVE_REQUESTED', payload: { project_id, archived, task_ids } });
};

export const assignTask = (taskId: Id, assignees: Id[]): Promise<any> =>
  dispatchPromise({ type: 'TASK_ASSIGN_REQUESTED', payload: { taskId, assignees } });

export const unassignTask = (taskId: Id, assignees: Id[]): Promise<any> =>
  dispatchPromise({ type: 'TASK_UNASSIGN_REQUESTED', payload: { taskId, assignees } });

export const assignTasks = (updatePairs: TaskAssignees[], preventSave?: boolean): Promise<any> =>
  dispatchPromise({ type: 'TASKS_ASSIGN_REQUESTED', payload: { updatePairs }, preventSave });

export const unassignTasks = (updatePairs: TaskAssignees[], preventSave?: boolean): Promise<any> =>
  dispatchPromise({ type: 'TASKS_UNASSIGN_REQUESTED', payload: { updatePairs }, preventSave });

export const setTaskVisibility = (taskId: Id, visible: boolean, roles: string[]): Promise<any> =>
  dispatchPromise({ type: 'TASK_VISIBILITY_SET_REQUESTED', payload: { taskId, visible, roles } });

export const addTaskLabels = (taskId: Id, labels: Id[]): Promise<any> =>
  dispatchPromise({ type: 'TASK_LABELS_ADD_REQUESTED', payload: { taskId, labels } });

export const addTaskLabel = (taskId: Id, labelId: Id) => addTaskLabels(taskId, [labelId]);

export const removeTaskLabels = (taskId: Id, labels: Id[]): Promise<any> =>
  dispatchPromise({ type: 'TASK_LABELS_REMOVE_REQUESTED', payload: { taskId, labels } });

export const removeTaskLabel = (taskId: Id, labelId: Id) => removeTaskLabels(taskId, [labelId]);

export const addTasksLabels = (updatePairs: TaskLabels[], preventSave?: boolean): Promise<any> =>
  dispatchPromise({ type: 'TASKS_LABELS_ADD_REQUESTED', payload: { updatePairs }, preventSave });

export const removeTasksLabels = (updatePairs: TaskLabels[], preventSave?: boolean): Promise<any> =>
  dispatchPromise({ type: 'TASKS_LABELS_REMOVE_REQUESTED', payload: { updatePairs }, preventSave });

export const addTaskDoc = (taskId: Id, docId: Id): Promise<any> =>
  dispatchPromise({ type: 'TASK_DOC_ADD_REQUESTED', payload: { taskId, docId } });

export const removeTaskDoc = (taskId: Id, docId: Id): Promise<any> =>
  dispatchPromise({ type: 'TASK_DOC_REMOVE_REQUESTED', payload: { taskId, docId } });

export const archiveTasks = (selection: {
  task_ids?: Id[];
  project_id?: Id;
  task_group_id?: Id;
  completed?: boolean;
  archived?: boolean;
}): Promise<any> => {
  const { task_ids, project_id, task_group_id, completed, archived = true } = selection;
  return dispatchPromise({
    type: 'TASKS_ARCHIVE_REQUESTED',
    payload: { task_ids, project_id, task_group_id, completed, archived },
  });
};

export const completeTasks = (
  taskIds: Id[],
  { completed = true, taskGroupId }: { completed?: boolean; taskGroupId?: Id },
): Promise<any> =>
  dispatchPromise({ type: 'TASKS_COMPLETE_REQUESTED', payload: { taskIds, completed, taskGroupId } });

export const linkTasks = (taskId: Id, taskIds: Id[]): Promise<any> =>
  dispatchPromise({ type: 'TASKS_LINK_REQUESTED', payload: { taskId, taskIds } });

export const unlinkTasks = (taskId: Id, taskIds: Id[]): Promise<any> =>
  dispatchPromise({ type: 'TASKS_UNLINK_REQUESTED', payload: { taskId, taskIds } });
