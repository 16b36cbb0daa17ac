import { extractId } from '@/core/utils';
import type { Id } from '@/store/records';
import type { Listeners } from './hub';

export const taskListeners: Listeners = {
  task_added: (task) => ({ type: 'TASK_ADD_SOCKET', payload: { task } }),
  task_edited: (task) => ({ type: 'TASK_UPDATE_SOCKET', payload: { taskId: task.id, task } }),
  task_removed: ({ id, task, completed }) => ({
    type: 'TASK_REMOVE_SOCKET',
    payload: { taskId: id, parentTaskId: task, completed },
  }),
  task_archived: ({ id }) => ({ type: 'TASK_ARCHIVE_SOCKET', payload: { taskId: id } }),
  task_unarchived: ({ id }) => ({ type: 'TASK_UNARCHIVE_SOCKET', payload: { taskId: id } }),
  tasks_archived: ({ task_ids }) => ({
    type: 'TASKS_ARCHIVE_SOCKET',
    payload: { task_ids, archived: true },
  }),
  tasks_unarchived: ({ task_ids }) => ({
    type: 'TASKS_ARCHIVE_SOCKET',
    payload: { task_ids, archived: false },
  }),
  tasks_reorder: ({ tasks }) => ({ type: 'TASKS_REORDER_SOCKET', payload: { tasks } }),
  subtasks_reorder: ({ subtasks }) => ({ type: 'TASKS_REORDER_SOCKET', payload: { tasks: subtasks } }),
  // This one names only the places, and completed subtasks have none.
  subtask_ordered: ({ subtasks = [], completed = [] }) => {
    const ids: Id[] = subtasks.map(extractId);
    const done: Id[] = completed.map(extractId);
    const tasks = ids.filter((id) => !done.includes(id)).map((id, order) => ({ id, order }));
    return { type: 'TASKS_REORDER_SOCKET', payload: { tasks } };
  },
};

export const taskGroupListeners: Listeners = {
  task_group_added: (taskGroup) => ({ type: 'TASK_GROUP_ADD_SOCKET', payload: { taskGroup } }),
  task_group_edited: (taskGroup) => ({
    type: 'TASK_GROUP_UPDATE_SOCKET',
    payload: { taskGroupId: taskGroup.id, taskGroup },
  }),
  task_group_removed: ({ id }) => ({ type: 'TASK_GROUP_REMOVE_SOCKET', payload: { taskGroupId: id } }),
  task_groups_reorder: ({ task_groups }) => ({
    type: 'TASK_GROUPS_REORDER_SOCKET',
    payload: { taskGroups: task_groups },
  }),
};
