import type * as api from '@/api/milestones';
import { createTempId } from '@/core/utils';
import { dispatchPromise, fetchResources } from '@/store';
import type { Id, MilestoneRecord } from '@/store/records';

// The store shows each change at once; the promises settle when the service has answered.

type NewMilestone = Parameters<typeof api.createMilestone>[0];
type MilestonesQuery = Parameters<typeof api.fetchMilestones>[0];

const DEFAULT_MILESTONE = {
  start: null,
  end: null,
  order: Infinity, // last, until the service has given it its place
  tasks: [],
  statistic: { total: 0, completed: 0, overdue: 0 },
};

export const createMilestone = (props: NewMilestone): Promise<MilestoneRecord> =>
  dispatchPromise({
    type: 'MILESTONE_CREATE_REQUESTED',
    payload: { milestone: { ...DEFAULT_MILESTONE, ...props, id: createTempId() } },
  });

export const fetchMilestones = (
  { projectId, projectIds, goalId }: MilestonesQuery,
  fetchAll?: boolean,
): Promise<any> => fetchResources('MILESTONES_FETCH_REQUESTED', { projectId, projectIds, goalId }, fetchAll);

export const fetchMilestone = (milestoneId: Id): Promise<MilestoneRecord> =>
  dispatchPromise({ type: 'MILESTONE_FETCH_REQUESTED', payload: { milestoneId } });

/** With `preventSave` only the store changes. */
export const updateMilestone = (
  milestoneId: Id,
  milestoneProps: api.MilestoneChange,
  preventSave?: boolean,
): Promise<any> =>
  dispatchPromise({
    type: 'MILESTONE_UPDATE_REQUESTED',
    payload: { milestoneId, milestoneProps },
    preventSave,
  });

export const assignMilestone = (milestoneId: Id, assignees: Id[]): Promise<any> =>
  dispatchPromise({ type: 'MILESTONE_ASSIGN_REQUESTED', payload: { milestoneId, assignees } });

export const unassignMilestone = (milestoneId: Id, assignees: Id[]): Promise<any> =>
  dispatchPromise({ type: 'MILESTONE_UNASSIGN_REQUESTED', payload: { milestoneId, assignees } });

export const removeMilestone = (milestoneId: Id): Promise<any> =>
  dispatchPromise({ type: 'MILESTONE_REMOVE_REQUESTED', payload: { milestoneId } });

export const setMilestoneVisibility = (milestoneId: Id, visible: boolean, roles: string[]): Promise<any> =>
  dispatchPromise({ type: 'MILESTONE_VISIBILITY_SET_REQUESTED', payload: { milestoneId, visible, roles } });

export const tieMilestoneTasks = (milestoneId: Id, tasks: Id[]): Promise<any> =>
  dispatchPromise({ type: 'MILESTONE_TIE_TASKS_REQUESTED', payload: { milestoneId, tasks } });
