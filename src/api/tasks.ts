import type { Id, TaskRecord } from '@/store/records';
import type { TaskQuery } from '@/store/slices/tasks';

import { byEvent, createOnce } from './lost_answers';
import { del, get, post, put, restCall, sendBatch } from './requests/call';
import { bulkFamily, createFamily, family, listFamily, recordFamily } from './requests/families';
import { clearableDate, filledList, finiteOrder, joinIds, optionalDate } from './requests/fields';

/** A task as a form makes it. */
export interface NewTask extends Omit<Partial<TaskRecord>, 'story_points'> {
  /** "personal" for one of the user's own to-dos */
  type?: string;
  story_points?: number | string | null;
  template_id?: Id;
  add_to_top?: boolean;
}

/** Where tasks go: into a list, a milestone, or among the subtasks of a task. */
export interface MoveProps {
  type: 'task_group' | 'milestone' | 'task';
  id: Id;
  order?: number;
}

const taskList = (body: any) => ({ ...body, items: body.items ?? body.tasks });

export const fetchTasks = restCall((query: TaskQuery) => {
  const { autoGoalTasks, goalId, offset, limit } = query;
  if (autoGoalTasks) {
    return get(`goals/${goalId}/tasks`, { offset, limit }, { requires: 'items', read: taskList });
  }
  return get(
    query.type === 'personal' ? 'tasks/personal' : 'tasks',
    {
      member_id: query.userId,
      created_by: query.createdBy,
      project_id: query.projectId,
      project_ids: joinIds(query.projectIds),
      task_group_id: query.taskGroupId,
      task_id: query.taskId,
      milestone_id: query.milestoneId,
      goal_id: goalId,
      subtasks: query.subtasks,
      archived: query.archived,
      completed: query.completed,
      completed_by: query.completedBy,
      completed_from: clearableDate(query.completedFrom),
      completed_to: clearableDate(query.completedTo),
      include_subtasks: query.includeSubtasks,
      from: clearableDate(query.from),
      to: clearableDate(query.to),
      meeting_id: query.meeting_id,
      offset,
      limit,
      order: query.order,
      order_milestone: query.order_milestone,
    },
    { requires: 'tasks', read: taskList },
  );
});

interface ArchiveProps {
  task_ids?: Id[];
  project_id?: Id;
  task_group_id?: Id;
  archived: boolean;
}

export const archiveTasks = restCall(({ project_id, task_group_id, task_ids, archived }: ArchiveProps) =>
  post('tasks/archive', { project_id, task_group_id, task_ids, archived }),
);

export const completeTasks = restCall(
  (taskIds: Id[], { completed, taskGroupId }: { completed: boolean; taskGroupId?: Id }) =>
    post('tasks/complete', { task_ids: taskIds, completed, task_group: taskGroupId }),
);

const creationBody = (task: NewTask) => ({
  project_id: task.project,
  task_group_id: task.task_group,
  task_id: task.task,
  milestone_id: task.milestone,
  name: task.name,
  description: task.description,
  assignees: filledList(task.assignees),
  labels: filledList(task.labels),
  meeting_ids: filledList(task.meeting_ids),
  fields: filledList(task.fields),
  due_date: optionalDate(task.due_date),
  start_date: optionalDate(task.start_date),
  reminder: optionalDate(task.reminder),
  story_points: task.story_points ? Number(task.story_points) : undefined,
  template_id: task.template_id || undefined,
  add_to_top: task.add_to_top,
  goal_id: task.goals?.[0],
  order: finiteOrder(task.order),
  order_milestone: finiteOrder(task.order_milestone),
});

export const createTask = restCall((task: NewTask) =>
  post<TaskRecord>(task.type === 'personal' ? 'tasks/personal' : 'tasks', creationBody(task)),
);

export const createTasks = restCall((tasks: NewTask[]) => post('tasks/batch', tasks.map(creationBody)));

export const fetchTask = restCall((id: Id) => get<TaskRecord>(`tasks/${id}`, undefined, { quiet: true }));

/** What can be changed of a task. A field that no call sends would only seem to be saved. */
export type TaskChange = Partial<
  Pick<
    TaskRecord,
    | 'name'
    | 'description'
    | 'due_date'
    | 'start_date'
    | 'reminder'
    | 'task_group'
    | 'task'
    | 'milestone'
    | 'order'
    | 'dependency'
    | 'completed'
    | 'archived'
    | 'story_points'
    | 'meeting_ids'
    | 'assignees'
    | 'labels'
    | 'embed_url'
    | 'banner'
  >
>;

/** The service takes a completion, an archiving and a change of milestone on paths of their own, and alone. */
export const updateTask = restCall((id: Id, props: TaskChange) => {
  const { completed, archived, milestone, task_group } = props;
  if (completed !== undefined && !task_group && archived === undefined) {
    return post(`tasks/${id}/complete`, { completed });
  }
  if (archived !== undefined && !task_group && completed === undefined) {
    return post(`tasks/${id}/archive`, { archived });
  }
  if (milestone !== undefined) return put(`tasks/${id}/milestone`, { milestone_id: milestone });
  return put(`tasks/${id}`, {
    name: props.name,
    description: props.description,
    due_date: clearableDate(props.due_date),
    start_date: clearableDate(props.start_date),
    reminder: clearableDate(props.reminder),
    task_group_id: task_group,
    task_id: props.task,
    order: finiteOrder(props.order),
    dependency: props.dependency,
    completed,
    archived,
    story_points: props.story_points,
    meeting_ids: props.meeting_ids,
    assignees: props.assignees,
    labels: props.labels,
    embed_url: props.embed_url,
    banner: props.banner,
  });
});

export const updateTasks = (pairs: { id: Id; props: TaskChange }[]) =>
  sendBatch(pairs.map(({ id, props }) => updateTask.request(id, props)));

export const moveTask = restCall((taskId: Id, { type, id, order }: MoveProps) =>
  post<TaskRecord>(`tasks/${taskId}/moveOrder/v2`, { to: { type, id }, order }),
);

export const moveTasks = restCall((taskIds: Id[], { type, id, order }: MoveProps) =>
  post('tasks/move', { task_ids: taskIds, to: { type, id }, order }),
);

export const removeTask = restCall((id: Id) => del(`tasks/${id}`));

export const removeTasks = restCall(
  ({ project_id, task_ids, archived }: { project_id?: Id; task_ids?: Id[]; archived?: boolean }) =>
    del('tasks', { project_id, task_ids, archived }),
);

export const assignUsers = restCall((id: Id, assignees: Id[]) => put(`tasks/${id}/assignees`, { assignees }));

export const unassignUsers = restCall((id: Id, assignees: Id[]) =>
  del(`tasks/${id}/assignees`, { assignees }),
);

type AssigneePairs = { id: Id; assignees: Id[] }[];

export const assignUsersToTasks = (pairs: AssigneePairs) =>
  sendBatch(pairs.map(({ id, assignees }) => assignUsers.request(id, assignees)));

export const unassignUsersToTasks = (pairs: AssigneePairs) =>
  sendBatch(pairs.map(({ id, assignees }) => unassignUsers.request(id, assignees)));

export const setVisibility = restCall((id: Id, visible: boolean, roles: string[]) =>
  post(`tasks/${id}/${visible ? 'reveal' : 'hide'}`, { roles }),
);

export const addTaskLabels = restCall((id: Id, labels: Id[]) => put(`tasks/${id}/labels`, { labels }));

export const removeTaskLabels = restCall((id: Id, labels: Id[]) => del(`tasks/${id}/labels`, { labels }));

type LabelPairs = { id: Id; labels: Id[] }[];

export const addTasksLabels = (pairs: LabelPairs) =>
  sendBatch(pairs.map(({ id, labels }) => addTaskLabels.request(id, labels)));

export const removeTasksLabels = (pairs: LabelPairs) =>
  sendBatch(pairs.map(({ id, labels }) => removeTaskLabels.request(id, labels)));

export const addTaskDoc = restCall((id: Id, docId: Id) =>
  put(`tasks/${id}/documents`, { document_id: docId }),
);

export const removeTaskDoc = restCall((id: Id, docId: Id) =>
  del(`tasks/${id}/documents`, { document_id: docId }),
);

export const linkTasks = restCall((id: Id, taskIds: Id[]) =>
  post(`tasks/${id}/link_task`, { tasks: taskIds }),
);

export const unlinkTasks = restCall((id: Id, taskIds: Id[]) =>
  del(`tasks/${id}/link_task`, { tasks: taskIds }),
);

/** Copies a task into a list. */
export const duplicateTask = restCall((id: Id, taskGroupId?: Id | null) =>
  post(`tasks/${id}/clone`, { task_group_id: taskGroupId }),
);

const created = (task: TaskRecord) => ({
  taskId: task.id,
  project: task.project,
  order: task.order,
  order_milestone: task.order_milestone,
  nice_id: task.nice_id,
  assignees: task.assignees,
  start_date: task.start_date,
  due_date: task.due_date,
  milestone: task.milestone,
  hidden: task.hidden,
});

export const tasksWorkers = [
  listFamily('TASKS_FETCH', fetchTasks, 'tasks'),
  bulkFamily('TASKS_ARCHIVE', archiveTasks, ['payload'], 'taskId'),
  bulkFamily('TASKS_COMPLETE', completeTasks, ['taskIds', 'payload'], 'taskId'),
  createFamily('TASK_CREATE', createOnce(createTask, byEvent('tasks', 'task_added')), ['task'], created),
  family('TASKS_CREATE', createTasks, ['createProps'], 'tasks'),
  recordFamily('TASK_FETCH', fetchTask, 'taskId', 'task'),
  family('TASK_UPDATE', updateTask, ['taskId', 'taskProps'], 'task'),
  bulkFamily('TASKS_UPDATE', updateTasks, ['updatePairs'], 'taskId'),
  family('TASK_MOVE', moveTask, ['taskId', 'moveProps'], 'task'),
  bulkFamily('TASKS_MOVE', moveTasks, ['taskIds', 'moveProps'], 'taskId'),
  family('TASK_REMOVE', removeTask, ['taskId']),
  bulkFamily('TASKS_REMOVE', removeTasks, ['payload'], 'taskId'),
  family('TASK_ASSIGN', assignUsers, ['taskId', 'assignees']),
  family('TASK_UNASSIGN', unassignUsers, ['taskId', 'assignees']),
  bulkFamily('TASKS_ASSIGN', assignUsersToTasks, ['updatePairs'], 'taskId'),
  bulkFamily('TASKS_UNASSIGN', unassignUsersToTasks, ['updatePairs'], 'taskId'),
  family('TASK_VISIBILITY_SET', setVisibility, ['taskId', 'visible', 'roles']),
  family('TASK_LABELS_ADD', addTaskLabels, ['taskId', 'labels']),
  family('TASK_LABELS_REMOVE', removeTaskLabels, ['taskId', 'labels']),
  bulkFamily('TASKS_LABELS_ADD', addTasksLabels, ['updatePairs'], 'taskId'),
  bulkFamily('TASKS_LABELS_REMOVE', removeTasksLabels, ['updatePairs'], 'taskId'),
  family('TASK_DOC_ADD', addTaskDoc, ['taskId', 'docId']),
  family('TASK_DOC_REMOVE', removeTaskDoc, ['taskId', 'docId']),
  family('TASKS_LINK', linkTasks, ['taskId', 'taskIds']),
  family('TASKS_UNLINK', unlinkTasks, ['taskId', 'taskIds']),
];
