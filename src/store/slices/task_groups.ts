import type { TaskGroupRecord } from '@/store/records';
import type { Action, EntitySlice, OwnerFetchStates } from '@/store/shapes';

export type TaskGroupsState = EntitySlice<TaskGroupRecord, { project: OwnerFetchStates }>;

export const initialState: TaskGroupsState = { items: [], fetchInfo: { project: {} } };

export const taskGroups = (state = initialState, _action: Action): TaskGroupsState => state;
