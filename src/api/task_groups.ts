import type { Id, TaskGroupRecord } from '@/store/records';

import { byEvent, createOnce } from './lost_answers';
import { del, get, post, put, restCall } from './requests/call';
import { bulkFamily, createFamily, family, listFamily, recordFamily } from './requests/families';
import { finiteOrder, joinIds, type Page } from './requests/fields';

interface TaskGroupsQuery extends Page {
  projectId?: Id;
  projectIds?: Id[];
}

export const fetchTaskGroups = restCall(({ projectId, projectIds, offset, limit }: TaskGroupsQuery) =>
  get(
    'task_groups',
    { project_id: projectId, project_ids: joinIds(projectIds), offset, limit },
    { requires: 'items' },
  ),
);

export const createTaskGroup = restCall(({ project, name, order }: Partial<TaskGroupRecord>) =>
  post<TaskGroupRecord>(
    'task_groups',
    { project_id: project, name, order: finiteOrder(order) },
    { requires: 'task_group', read: (body) => body.task_group },
  ),
);

export const fetchTaskGroup = restCall((id: Id) =>
  get<TaskGroupRecord>(`task_groups/${id}`, undefined, { quiet: true }),
);

export const updateTaskGroup = restCall(
  (id: Id, { name, color, order, milestone, rollup }: Partial<TaskGroupRecord>) =>
    put(`task_groups/${id}`, { name, color, order, milestone_id: milestone, rollup }),
);

export const removeTaskGroup = restCall((id: Id) => del(`task_groups/${id}`));

export const assignUsers = restCall((id: Id, assignees: Id[]) =>
  put(`task_groups/${id}/assignees`, { assignees }),
);

export const unassignUsers = restCall((id: Id, assignees: Id[]) =>
  del(`task_groups/${id}/assignees`, { assignees }),
);

export const moveAllTaskGroupTasks = restCall((sourceId: Id, targetId: Id) =>
  post(`task_groups/${sourceId}/move`, { target: targetId }),
);

export const duplicateTaskGroup = restCall((id: Id) => post(`task_groups/${id}/clone`));

export const setVisibility = restCall((id: Id, visible: boolean, roles: string[]) =>
  post(`task_groups/${id}/${visible ? 'reveal' : 'hide'}`, { roles }),
);

export const taskGroupsWorkers = [
  listFamily('TASK_GROUPS_FETCH', fetchTaskGroups, 'taskGroups'),
  createFamily(
    'TASK_GROUP_CREATE',
    createOnce(createTaskGroup, byEvent('taskGroups', 'task_group_added')),
    ['taskGroup'],
    (taskGroup) => ({ taskGroup }),
  ),
  recordFamily('TASK_GROUP_FETCH', fetchTaskGroup, 'taskGroupId', 'taskGroup'),
  family('TASK_GROUP_UPDATE', updateTaskGroup, ['taskGroupId', 'taskGroupProps'], 'taskGroup'),
  family('TASK_GROUP_REMOVE', removeTaskGroup, ['taskGroupId']),
  family('TASK_GROUP_ASSIGN', assignUsers, ['taskGroupId', 'assignees']),
  family('TASK_GROUP_UNASSIGN', unassignUsers, ['taskGroupId', 'assignees']),
  bulkFamily(
    'TASK_GROUP_MOVE_ALL_TASKS',
    moveAllTaskGroupTasks,
    ['sourceTaskGroupId', 'targetTaskGroupId'],
    'taskId',
  ),
  family('TASK_GROUP_VISIBILITY_SET', setVisibility, ['taskGroupId', 'visible', 'roles']),
];
