import type { GoalGroupRecord, GoalRecord } from '@/store/records';
import type { Action, EntitySlice, FetchState } from '@/store/shapes';

export type GoalsState = EntitySlice<GoalRecord, { team: FetchState }>;

export const initialGoals: GoalsState = { items: [], fetchInfo: { team: {} } };

export const goals = (state = initialGoals, _action: Action): GoalsState => state;

export type GoalGroupsState = EntitySlice<GoalGroupRecord, { team: FetchState }>;

export const initialGoalGroups: GoalGroupsState = { items: [], fetchInfo: { team: {} } };

export const goalGroups = (state = initialGoalGroups, _action: Action): GoalGroupsState => state;
