import { isTempId } from '@/core/utils/records';
import {
  addition,
  createSlice,
  creation,
  listFetch,
  on,
  onItems,
  singleFetch,
  toMissing,
  update,
} from '@/store/entity_slice';
import { changeRecords, dropRecords, putFirst } from '@/store/record_list';
import type { Id, MilestoneRecord } from '@/store/records';
import type { EntitySlice, OwnerFetchStates } from '@/store/shapes';
import {
  archiveUpkeep,
  assignment,
  customFieldValues,
  projectRemoval,
  ruleUpkeep,
  setHidden,
  unassignment,
} from '@/store/upkeep';

export type MilestonesState = EntitySlice<
  MilestoneRecord,
  { project: OwnerFetchStates; goal: OwnerFetchStates }
>;

const initialState: MilestonesState = { items: [], fetchInfo: { project: {}, goal: {} } };

/** Whatever still waits for its id leaves: the socket announces every milestone, also the user's own. */
const putNew = (milestones: MilestoneRecord[], milestone: MilestoneRecord) =>
  putFirst(
    dropRecords(milestones, ({ id }) => isTempId(id)),
    milestone,
  );

export const milestones = createSlice(initialState, {
  ...listFetch('MILESTONES_FETCH', 'milestones', {
    buckets: ({ projectId, projectIds, goalId }) => {
      if (projectIds) return projectIds.map((id: Id) => ['project', id]);
      if (projectId) return [['project', projectId]];
      return goalId ? [['goal', goalId]] : [];
    },
    hasMore: ({ hasMore }) => hasMore,
    startsAnew: ({ projectIds }) => !!projectIds,
    lists: ({ project }, { projectId, projectIds = [projectId] }) => projectIds.includes(project),
  }),
  ...creation('MILESTONE_CREATE', 'milestone', putNew, { copyStays: true }),
  MILESTONE_ADD_SOCKET: addition('milestone', putNew),
  ...singleFetch('MILESTONE_FETCH', 'milestone', toMissing),

  ...on(['MILESTONE_UPDATE_REQUESTED', 'MILESTONE_UPDATE_SOCKET'], update('milestone')),
  ...archiveUpkeep('MILESTONE', 'milestone'),
  MILESTONE_ASSIGN_REQUESTED: assignment('milestone'),
  MILESTONE_UNASSIGN_REQUESTED: unassignment('milestone'),
  MILESTONE_VISIBILITY_SET_REQUESTED: setHidden('milestone'),

  // A removal waits for the service's word.
  ...on(
    ['MILESTONE_REMOVE_SUCCEEDED', 'MILESTONE_REMOVE_SOCKET'],
    onItems<MilestoneRecord>((milestones, { milestoneId }) =>
      changeRecords(
        dropRecords(milestones, ({ id }) => id === milestoneId),
        (milestone) =>
          milestone.dependency === milestoneId ? { ...milestone, dependency: null } : milestone,
      ),
    ),
  ),

  ...customFieldValues('milestone'),
  ...ruleUpkeep('source_milestone'),
  ...on(['PROJECT_REMOVE_REQUESTED', 'PROJECT_REMOVE_SOCKET'], projectRemoval),
});
