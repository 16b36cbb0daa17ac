import { cleanObject, isTempId } from '@/core/utils/records';
import { creation, getFragment, onItems, type Reactions, singleFetch, toRemoved } from '@/store/entity_slice';
import {
  addMissing,
  changeRecord,
  changeRecords,
  dropRecords,
  putFirst,
  withFields,
  withIds,
  withoutIds,
} from '@/store/record_list';
import type { Id, TaskRecord } from '@/store/records';
import {
  archiveUpkeep,
  assignment,
  labelAddition,
  labelRemoval,
  reorder,
  setHidden,
  unassignment,
} from '@/store/upkeep';

type Tasks = TaskRecord[];
/** `other` tells about the change; it is no field of the task. */
type Change = Partial<TaskRecord> & { other?: { prev_task?: Id } };

const onTasks = onItems<TaskRecord>;

export const recordReactions: Reactions = {
  ...creation('TASK_CREATE', 'task', addMissing, {
    taken: ({ taskId, nice_id, order, project, assignees, milestone, due_date, hidden }) => ({
      id: taskId,
      nice_id,
      order: order == null ? order : Number(order),
      project,
      assignees,
      milestone,
      due_date,
      hidden,
    }),
    copyStays: true,
  }),
  TASK_ADD_SOCKET: onTasks((tasks, { task, uncounted }) => {
    const twin = findPendingTwin(tasks, task);
    const created_at = twin?.created_at ?? task.created_at;
    const others = twin ? dropRecords(tasks, (stored) => stored === twin) : tasks;
    const added = putFirst(others, { ...task, created_at });
    return uncounted ? added : count(added, task.task, 'total_subtasks', 1);
  }),

  ...singleFetch('TASK_FETCH', 'task'),
  TASK_FETCH_SUCCEEDED: onTasks((tasks, { task }) => {
    if (!task?.id) return tasks;
    // A task may have been asked for by its short reference, and waits under that.
    const isStoredForm = ({ id, nice_id }: TaskRecord) =>
      id === task.id || (task.nice_id && (nice_id === task.nice_id || id === task.nice_id));
    return [...dropRecords(tasks, isStoredForm), task];
  }),

  TASK_UPDATE_REQUESTED: onTasks((tasks, { taskId, taskProps }) => updateTask(tasks, taskId, taskProps)),
  TASK_UPDATE_SOCKET: onTasks((tasks, { taskId, task, uncounted }) => {
    const updated = updateTask(tasks, taskId, task);
    return uncounted ? updated : countMoved(updated, taskId, task);
  }),
  TASKS_REORDER_SOCKET: reorder('tasks'),

  TASKS_COMPLETE_REQUESTED: onTasks((tasks, { taskIds, completed, taskGroupId }) => {
    const completed_on = completed ? new Date().toISOString() : null;
    return changeRecords(tasks, (task) =>
      taskIds.includes(task.id)
        ? { ...task, completed, completed_on, ...(taskGroupId && { task_group: taskGroupId }) }
        : task,
    );
  }),
  TASKS_ARCHIVE_REQUESTED: onTasks(archiveTasks),
  TASKS_ARCHIVE_SOCKET: onTasks(archiveTasks),
  ...archiveUpkeep('TASK', 'task'),

  TASK_REMOVE_REQUESTED: onTasks((tasks, { taskId }) => removeTask(tasks, taskId)),
  TASK_REMOVE_SOCKET: onTasks((tasks, { taskId, parentTaskId, completed, uncounted }) => {
    const left = removeTask(tasks, taskId);
    if (uncounted) return left;
    const others = count(left, parentTaskId, 'total_subtasks', -1);
    return completed ? count(others, parentTaskId, 'completed_subtasks', -1) : others;
  }),

  TASK_ASSIGN_REQUESTED: assignment('task'),
  TASK_UNASSIGN_REQUESTED: unassignment('task'),
  TASK_VISIBILITY_SET_REQUESTED: setHidden('task'),
  TASK_LABELS_ADD_REQUESTED: labelAddition('task'),
  TASK_LABELS_REMOVE_REQUESTED: labelRemoval('task'),

  // A link stands on both tasks.
  TASKS_LINK_REQUESTED: onTasks((tasks, { taskId, taskIds }) => changeLinks(tasks, taskId, taskIds, withIds)),
  TASKS_UNLINK_REQUESTED: onTasks((tasks, { taskId, taskIds }) =>
    changeLinks(tasks, taskId, taskIds, withoutIds),
  ),
};

/**
 * The record made here of a task that the socket brings before the service has answered. Only its first form can
 * tell: the user may have renamed it since.
 */
const findPendingTwin = (tasks: Tasks, { name, nice_id }: TaskRecord) =>
  tasks.find((stored) => {
    if (!isTempId(stored.id)) return false;
    const made = getFragment(stored) ?? stored;
    return made.name === name && (!made.nice_id || made.nice_id === nice_id);
  });

function updateTask(tasks: Tasks, taskId: Id, { other: _about, ...props }: Change): Tasks {
  const fields = cleanObject(props);
  // A task that is put into a task list is no subtask any more.
  if (fields.task_group) fields.task = null;
  return changeRecord(tasks, taskId, (task) => withFields(task, fields));
}

// The subtask counts move with the socket's events alone: the service echoes each change of the user's own.

const count = (
  tasks: Tasks,
  parentId: Id | null | undefined,
  counter: 'total_subtasks' | 'completed_subtasks',
  by: 1 | -1,
) =>
  changeRecord(tasks, parentId, (parent) =>
    withFields(parent, { [counter]: Math.max((parent[counter] ?? 0) + by, 0) }),
  );

function countMoved(tasks: Tasks, taskId: Id, { task, completed, other }: Change): Tasks {
  const formerId = other?.prev_task;
  const parentId = task === taskId ? undefined : task;
  if (!formerId || formerId === parentId) {
    return completed === undefined ? tasks : count(tasks, parentId, 'completed_subtasks', completed ? 1 : -1);
  }
  const moved = count(count(tasks, formerId, 'total_subtasks', -1), parentId, 'total_subtasks', 1);
  const isDone = completed ?? tasks.find(({ id }) => id === taskId)?.completed;
  if (!isDone) return moved;
  return count(count(moved, formerId, 'completed_subtasks', -1), parentId, 'completed_subtasks', 1);
}

function archiveTasks(
  tasks: Tasks,
  { task_ids, project_id, task_group_id, completed, archived }: Record<string, any>,
): Tasks {
  const isMeant = (task: TaskRecord) => {
    if (task_ids) return task_ids.includes(task.id);
    if (project_id && completed) return task.project === project_id && task.completed;
    return task_group_id && task.task_group === task_group_id;
  };
  const archived_at = archived ? new Date().toISOString() : null;
  return changeRecords(tasks, (task) => (isMeant(task) ? { ...task, archived, archived_at } : task));
}

const removeTask = (tasks: Tasks, taskId: Id): Tasks =>
  changeRecords(tasks, (task) => {
    if (task.id === taskId) return toRemoved(task);
    return task.dependency === taskId ? { ...task, dependency: null } : task;
  });

const changeLinks = (
  tasks: Tasks,
  taskId: Id,
  taskIds: Id[],
  change: (links: Id[] | undefined, ids: Id[]) => Id[] | undefined,
): Tasks =>
  changeRecords(tasks, (task) => {
    if (task.id === taskId) return withFields(task, { linked_tasks: change(task.linked_tasks, taskIds) });
    if (!taskIds.includes(task.id)) return task;
    return withFields(task, { linked_tasks: change(task.linked_tasks, [taskId]) });
  });
