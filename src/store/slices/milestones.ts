import type { MilestoneRecord } from '@/store/records';
import type { Action, EntitySlice, OwnerFetchStates } from '@/store/shapes';

export type MilestonesState = EntitySlice<
  MilestoneRecord,
  { project: OwnerFetchStates; goal: OwnerFetchStates }
>;

export const initialState: MilestonesState = { items: [], fetchInfo: { project: {}, goal: {} } };

export const milestones = (state = initialState, _action: Action): MilestonesState => state;
