import {
  addition,
  changeBuckets,
  createSlice,
  creation,
  listFetch,
  on,
  onItems,
  removal,
  singleFetch,
  toMissing,
  toTombstone,
  update,
} from '@/store/entity_slice';
import { addMissing, changeRecords, dropRecords } from '@/store/record_list';
import type { Id, TaskGroupRecord } from '@/store/records';
import type { EntitySlice, OwnerFetchStates } from '@/store/shapes';
import { assignment, memberUpkeep, reorder, unassignment } from '@/store/upkeep';

/** The task lists of the projects: the columns of their boards. */
export type TaskGroupsState = EntitySlice<TaskGroupRecord, { project: OwnerFetchStates }>;

const initialState: TaskGroupsState = { items: [], fetchInfo: { project: {} } };

/** An archived project leaves nothing behind; restored, its lists are fetched anew. */
function dropProject(state: TaskGroupsState, { projectId }: { projectId: Id }): TaskGroupsState {
  const items = dropRecords(state.items, ({ project }) => project === projectId);
  if (items === state.items) return state;
  return changeBuckets({ ...state, items }, [['project', projectId]], () => ({
    loading: false,
    fetched: false,
    error: false,
  }));
}

export const taskGroups = createSlice(initialState, {
  ...listFetch('TASK_GROUPS_FETCH', 'taskGroups', {
    buckets: ({ projectId, projectIds = [projectId] }) => projectIds.map((id: Id) => ['project', id]),
    hasMore: ({ hasMore }) => hasMore,
    startsAnew: ({ projectIds }) => !!projectIds,
    listMayMiss: true,
    lists: ({ project }, { projectId, projectIds = [projectId] }) => projectIds.includes(project),
  }),
  ...creation('TASK_GROUP_CREATE', 'taskGroup', addMissing, { taken: ({ taskGroup }) => taskGroup }),
  TASK_GROUP_ADD_SOCKET: addition('taskGroup', addMissing),
  ...singleFetch('TASK_GROUP_FETCH', 'taskGroup', toMissing),

  ...on(['TASK_GROUP_UPDATE_REQUESTED', 'TASK_GROUP_UPDATE_SOCKET'], update('taskGroup')),
  ...on(['TASK_GROUP_REMOVE_REQUESTED', 'TASK_GROUP_REMOVE_SOCKET'], removal('taskGroup', toTombstone)),
  TASK_GROUP_ASSIGN_REQUESTED: assignment('taskGroup'),
  TASK_GROUP_UNASSIGN_REQUESTED: unassignment('taskGroup'),
  TASK_GROUPS_REORDER_SOCKET: reorder('taskGroups'),

  ...on(
    ['MILESTONE_REMOVE_SUCCEEDED', 'MILESTONE_REMOVE_SOCKET', 'MILESTONE_ARCHIVE_SOCKET'],
    onItems<TaskGroupRecord>((taskGroups, { milestoneId }) =>
      changeRecords(taskGroups, (taskGroup) =>
        taskGroup.milestone === milestoneId ? { ...taskGroup, milestone: null } : taskGroup,
      ),
    ),
  ),
  ...memberUpkeep('assignees'),
  ...on(['PROJECT_REMOVE_REQUESTED', 'PROJECT_REMOVE_SOCKET', 'PROJECT_KICK_SOCKET'], dropProject),
  PROJECT_UPDATE_SOCKET: (state, payload) =>
    payload.project?.archived ? dropProject(state, payload) : state,
});
