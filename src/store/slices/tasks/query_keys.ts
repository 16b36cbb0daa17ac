import type { BucketPath } from '@/store/entity_slice';
import type { Id, IsoDate, TaskRecord } from '@/store/records';
import type { EntitySlice, FetchState, OwnerFetchStates } from '@/store/shapes';

type Time = Date | IsoDate | number;

/** What a list of tasks is asked for by. */
export interface TaskQuery {
  type?: string;
  userId?: Id;
  createdBy?: Id;
  projectId?: Id;
  projectIds?: Id[];
  taskGroupId?: Id;
  taskId?: Id;
  milestoneId?: Id;
  goalId?: Id;
  meeting_id?: string;
  subtasks?: boolean;
  archived?: boolean;
  completed?: boolean;
  completedBy?: Id;
  from?: Time;
  to?: Time;
  completedFrom?: Time;
  completedTo?: Time;
  includeSubtasks?: boolean;
  order?: unknown;
  order_milestone?: unknown;
  autoGoalTasks?: boolean;
  offset?: number;
  limit?: number;
}

/**
 * The team's tasks, of whichever screen or query; their order means nothing. The fetch states stand by group key,
 * which may hold a state of its own and one for each owner.
 */
export type TasksState = EntitySlice<TaskRecord, Record<string, OwnerFetchStates & FetchState>>;

/** Every key is there from the start: readers look below it without asking. */
export const initialFetchInfo: TasksState['fetchInfo'] = {
  task: {},
  goal: {},
  project: {},
  'project-completed': {},
  'project-archived': {},
  'project-subtasks': {},
  'user-project': {},
  'user-open': {},
  'user-completed': {},
  'created-by-open': {},
  'created-by-completed': {},
  milestone: {},
  team: {},
  archived: {},
  completed: {},
  'personal-open': {},
  'personal-completed': {},
  meetingId: {},
};

/** False for a range of dates: it never holds all of a list, so nothing counts as fetched by it. */
function getGroupKey(query: TaskQuery): string | false {
  const { type, completed, userId, createdBy, projectId } = query;
  if (query.from || query.to || query.completedFrom || query.completedTo) return false;
  if (type && type !== 'personal') return type;
  if (type) return completed ? 'personal-completed' : 'personal-open';
  if (query.taskId) return 'task';
  if (query.goalId) return 'goal';
  if (query.meeting_id) return 'meetingId';
  if (userId && projectId) return 'user-project';
  if (userId) return completed || query.completedBy ? 'user-completed' : 'user-open';
  if (createdBy) return completed ? 'created-by-completed' : 'created-by-open';
  if (query.completedBy) return 'user-completed';
  if (projectId && completed) return 'project-completed';
  if (projectId && query.archived) return 'project-archived';
  if (projectId && query.subtasks) return 'project-subtasks';
  if (projectId) return 'project';
  if (query.archived) return 'archived';
  if (completed) return 'completed';
  if (query.milestoneId) return 'milestone';
  return 'team';
}

const getOwnerId = (query: TaskQuery) =>
  query.taskId ||
  query.goalId ||
  query.projectId ||
  query.meeting_id ||
  query.userId ||
  query.createdBy ||
  query.milestoneId ||
  query.completedBy;

/** A query over several projects counts as one query for each. */
export function getBuckets({ projectIds, ...query }: TaskQuery): BucketPath[] {
  if (projectIds) return projectIds.flatMap((projectId) => getBuckets({ ...query, projectId }));
  const key = getGroupKey(query);
  if (!key) return [];
  const ownerId = getOwnerId(query);
  return [ownerId ? [key, ownerId] : [key]];
}
