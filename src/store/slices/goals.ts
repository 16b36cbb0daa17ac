import { cleanObject } from '@/core/utils/records';
import type { GoalGroupRecord, GoalRecord } from '@/store/records';
import {
  addition,
  createSlice,
  onItems,
  type Reaction,
  removal,
  socketChanges,
  toTombstone,
  update,
} from '@/store/entity_slice';
import { addMissing, changeRecords, withFields } from '@/store/record_list';
import type { EntitySlice, FetchState } from '@/store/shapes';

export type GoalsState = EntitySlice<GoalRecord, { team: FetchState }>;

const initialGoals: GoalsState = { items: [], fetchInfo: { team: {} } };

export const goals = createSlice(initialGoals, {
  ...socketChanges('GOAL', 'goal'),
  GOALS_UPDATE_SOCKET: onItems<GoalRecord>((items, { goals: changed = [] }) =>
    changeRecords(items, (goal) => {
      const fields = changed.find(({ id }: GoalRecord) => id === goal.id);
      return fields ? withFields(goal, cleanObject(fields)) : goal;
    }),
  ),
});

export type GoalGroupsState = EntitySlice<GoalGroupRecord, { team: FetchState }>;

const initialGoalGroups: GoalGroupsState = { items: [], fetchInfo: { team: {} } };

/** These actions name the group's id `groupId`. */
const onGroup =
  (react: Reaction): Reaction =>
  (state, payload) =>
    react(state, { ...payload, goalGroupId: payload.groupId });

export const goalGroups = createSlice(initialGoalGroups, {
  GOAL_GROUP_ADD_SOCKET: addition('goalGroup', addMissing),
  GOAL_GROUP_UPDATE_SOCKET: onGroup(update('goalGroup')),
  GOAL_GROUP_REMOVE_SOCKET: onGroup(removal('goalGroup', toTombstone)),
});
