import { normalizeDateForServer } from '@/core/dates';
import type { Id, MilestoneRecord } from '@/store/records';

import { byEvent, createOnce } from './lost_answers';
import { del, get, post, put, restCall, sendBatch } from './requests/call';
import { bulkFamily, createFamily, family, listFamily, recordFamily } from './requests/families';
import { joinIds, type Page } from './requests/fields';

interface MilestonesQuery extends Page {
  projectId?: Id;
  projectIds?: Id[];
  goalId?: Id;
}

interface NewMilestone extends Partial<MilestoneRecord> {
  isTaskGroup?: boolean;
  template_id?: Id;
}

const toTime = (date?: string | null) => (date ? new Date(date).getTime() : null);

// The store holds a milestone's dates in milliseconds.
const withTimes = (body: any): MilestoneRecord => ({
  ...body,
  start: toTime(body.start),
  end: toTime(body.end),
});

export const fetchMilestones = restCall(({ projectId, projectIds, goalId, offset, limit }: MilestonesQuery) =>
  get(
    'milestones',
    {
      project_id: projectId,
      project_ids: joinIds(projectIds),
      goal_id: goalId,
      is_list: true,
      offset,
      limit,
    },
    {
      requires: 'items',
      read: (body) => ({
        ...body,
        items: body.items.map((item: any) => ({ ...withTimes(item), order: Number(item.order) })),
      }),
    },
  ),
);

export const createMilestone = restCall((milestone: NewMilestone) =>
  post(
    'milestones',
    {
      project_id: milestone.project,
      task_group_id: milestone.task_group,
      name: milestone.name,
      description: milestone.description || undefined,
      start: normalizeDateForServer(milestone.start),
      end: normalizeDateForServer(milestone.end),
      dependency: milestone.dependency || undefined,
      hidden: milestone.hidden,
      isTaskGroup: milestone.isTaskGroup,
      is_list: milestone.is_list,
      template_id: milestone.template_id,
      goal_id: milestone.goals?.[0],
    },
    { requires: 'id' },
  ),
);

export const fetchMilestone = restCall((id: Id) =>
  get(`milestones/${id}`, undefined, { quiet: true, read: withTimes }),
);

export const archiveMilestone = restCall((id: Id, archived: boolean) =>
  post(`milestones/${id}/archive`, { archived }),
);

export type MilestoneChange = Partial<
  Pick<
    MilestoneRecord,
    'archived' | 'name' | 'description' | 'start' | 'end' | 'dependency' | 'color' | 'is_list' | 'order'
  >
>;

/** An archiving goes out alone, without the other changes. */
export const updateMilestone = restCall((id: Id, props: MilestoneChange) => {
  if (props.archived !== undefined) return archiveMilestone.request(id, props.archived);
  const { name, description, start, end, dependency, color, is_list, order } = props;
  return put<unknown>(
    `milestones/${id}`,
    {
      name,
      description,
      start: normalizeDateForServer(start),
      end: normalizeDateForServer(end),
      dependency,
      color,
      is_list,
      order,
    },
    { read: withTimes },
  );
});

export const updateMilestones = (pairs: { id: Id; props: MilestoneChange }[]) =>
  sendBatch(pairs.map(({ id, props }) => updateMilestone.request(id, props)));

export const assignUsers = restCall((id: Id, assignees: Id[]) =>
  put(`milestones/${id}/assignees`, { assignees }),
);

export const unassignUsers = restCall((id: Id, assignees: Id[]) =>
  del(`milestones/${id}/assignees`, { assignees }),
);

export const removeMilestone = restCall((id: Id) =>
  del(`milestones/${id}`, undefined, { read: () => ({ milestoneId: id }) }),
);

export const setVisibility = restCall((id: Id, visible: boolean, roles: string[]) =>
  post(`milestones/${id}/${visible ? 'reveal' : 'hide'}`, { roles }),
);

export const tieTasks = restCall((id: Id, tasks: Id[]) => put(`milestones/${id}/tasks`, { tasks }));

export const untieTasks = restCall((id: Id, tasks: Id[]) => del(`milestones/${id}/tasks`, { tasks }));

export const duplicateMilestone = restCall((id: Id) => post(`milestones/${id}/clone`));

export const moveMilestone = restCall((id: Id, projectId: Id) =>
  put(`milestones/${id}/move_to_project`, { project_id: projectId }),
);

export const milestonesWorkers = [
  listFamily('MILESTONES_FETCH', fetchMilestones, 'milestones'),
  createFamily(
    'MILESTONE_CREATE',
    createOnce(createMilestone, byEvent('milestones', 'milestone_added')),
    ['milestone'],
    ({ id }) => ({ milestoneId: id }),
  ),
  recordFamily('MILESTONE_FETCH', fetchMilestone, 'milestoneId', 'milestone'),
  family('MILESTONE_UPDATE', updateMilestone, ['milestoneId', 'milestoneProps'], 'milestone'),
  bulkFamily('MILESTONES_UPDATE', updateMilestones, ['updatePairs'], 'milestoneId'),
  family('MILESTONE_ASSIGN', assignUsers, ['milestoneId', 'assignees']),
  family('MILESTONE_UNASSIGN', unassignUsers, ['milestoneId', 'assignees']),
  family('MILESTONE_REMOVE', removeMilestone, ['milestoneId']),
  family('MILESTONE_VISIBILITY_SET', setVisibility, ['milestoneId', 'visible', 'roles']),
  bulkFamily('MILESTONE_TIE_TASKS', tieTasks, ['milestoneId', 'tasks'], 'taskId'),
  bulkFamily('MILESTONE_UNTIE_TASKS', untieTasks, ['milestoneId', 'tasks'], 'taskId'),
  family('MILESTONE_MOVE', moveMilestone, ['milestoneId', 'projectId']),
];
