import { queryClient } from '@/cache/client';
import { getListKey } from '@/cache/lists';
import { extractId } from '@/core/utils';
import { QUERY_KEY as NOTIFICATIONS } from '@/domain/notifications/record';
import { store } from '@/store';
import { isHiddenFromUser } from '@/store/hidden_records';
import type { Id, NotificationRecord } from '@/store/records';
import { updateFromEvent } from './cache_edits';
import type { Listeners } from './hub';

/** They would go on naming a task that the user may not see any more. */
const dropNotificationsAbout = updateFromEvent<NotificationRecord>([NOTIFICATIONS], (items = [], { id }) =>
  items.filter(({ association }) => association?.id !== id && association?.task_id !== id),
);

const findTask = (taskId: Id) => store.getState().tasks.items.find(({ id }) => id === taskId);

export const taskListeners: Listeners = {
  task_added(task) {
    if (findTask(task.id)?.refused)
      void queryClient.invalidateQueries({ queryKey: getListKey([NOTIFICATIONS]) });
    return { type: 'TASK_ADD_SOCKET', payload: { task } };
  },
  task_edited(task, context) {
    const changed = { id: task.id, ...findTask(task.id), ...task };
    if (isHiddenFromUser(store.getState(), changed)) dropNotificationsAbout(task, context);
    return { type: 'TASK_UPDATE_SOCKET', payload: { taskId: task.id, task } };
  },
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
