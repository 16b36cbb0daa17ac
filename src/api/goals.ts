import type { GoalGroupRecord, GoalRecord, Id } from '@/store/records';

import { del, get, post, put, restCall } from './requests/call';
import { createFamily, family, listFamily, recordFamily } from './requests/families';
import { optionalDate, type Page } from './requests/fields';

const goalBody = (goal: Partial<GoalRecord>) => ({
  name: goal.name,
  description: goal.description,
  goal_group: goal.goal_group,
  access_type: goal.access_type,
  end_date: optionalDate(goal.end_date),
  members: goal.members,
  source: goal.source,
  track_metric: goal.track_metric,
  target: goal.target,
});

export const fetchGoals = restCall(({ offset, limit }: Page) => get('goals', { offset, limit }));

export const createGoal = restCall((goal: Partial<GoalRecord>) => post<GoalRecord>('goals', goalBody(goal)));

export const fetchGoal = restCall((id: Id) =>
  get<GoalRecord>(`goals/${id}`, undefined, { requires: 'id', quiet: true }),
);

export const updateGoal = restCall((id: Id, props: Partial<GoalRecord>) =>
  put(`goals/${id}`, goalBody(props)),
);

export const tieTasks = restCall((id: Id, taskIds: Id[]) => put(`goals/${id}/tasks`, { task_ids: taskIds }));

export const untieTasks = restCall((id: Id, taskIds: Id[]) =>
  del(`goals/${id}/tasks`, { task_ids: taskIds }),
);

export const tieMilestones = restCall((id: Id, milestoneIds: Id[]) =>
  put(`goals/${id}/milestones`, { milestone_ids: milestoneIds }),
);

export const untieMilestones = restCall((id: Id, milestoneIds: Id[]) =>
  del(`goals/${id}/milestones`, { milestone_ids: milestoneIds }),
);

export const assignUsers = restCall((id: Id, users: Id[]) => put(`goals/${id}/members`, { members: users }));

export const unassignUsers = restCall((id: Id, users: Id[]) =>
  del(`goals/${id}/members`, { members: users }),
);

export const removeGoal = restCall((id: Id) => del(`goals/${id}`));

export const fetchGoalGroups = restCall(({ offset, limit }: Page) => get('goal_groups', { offset, limit }));

export const createGoalGroup = restCall(({ name, description }: Partial<GoalGroupRecord>) =>
  post<{ id: Id }>('goal_groups', { name, description }),
);

export const fetchGoalGroup = restCall((id: Id) =>
  get<GoalGroupRecord>(`goal_groups/${id}`, undefined, { requires: 'id' }),
);

export const updateGoalGroup = restCall((id: Id, { name, description }: Partial<GoalGroupRecord>) =>
  put(`goal_groups/${id}`, { name, description }),
);

export const removeGoalGroup = restCall((id: Id) => del(`goal_groups/${id}`));

export const goalsWorkers = [
  listFamily('GOALS_FETCH', fetchGoals, 'items', 'data'),
  createFamily('GOAL_CREATE', createGoal, ['goal'], ({ id, progress, source }) => ({
    goalId: id,
    progress,
    source,
  })),
  recordFamily('GOAL_FETCH', fetchGoal, 'goalId', 'goal'),
  family('GOAL_UPDATE', updateGoal, ['goalId', 'goalProps'], 'goal'),
  family('GOAL_ASSIGN', assignUsers, ['goalId', 'users']),
  family('GOAL_UNASSIGN', unassignUsers, ['goalId', 'users']),
  family('GOAL_TIE_TASKS', tieTasks, ['goalId', 'taskIds']),
  family('GOAL_UNTIE_TASKS', untieTasks, ['goalId', 'taskIds']),
  family('GOAL_TIE_MILESTONES', tieMilestones, ['goalId', 'milestoneIds']),
  family('GOAL_UNTIE_MILESTONES', untieMilestones, ['goalId', 'milestoneIds']),
  family('GOAL_REMOVE', removeGoal, ['goalId']),
];

export const goalGroupsWorkers = [
  listFamily('GOAL_GROUPS_FETCH', fetchGoalGroups, 'items', 'data'),
  createFamily('GOAL_GROUP_CREATE', createGoalGroup, ['goalGroup'], ({ id }) => ({ groupId: id })),
  recordFamily('GOAL_GROUP_FETCH', fetchGoalGroup, 'groupId', 'goalGroup'),
  family('GOAL_GROUP_UPDATE', updateGoalGroup, ['groupId', 'goalGroupProps'], 'goalGroup'),
  family('GOAL_GROUP_REMOVE', removeGoalGroup, ['groupId']),
];
