import type { TasksViewRecord } from '@/store/records';
import type { Action, EntitySlice, OwnerFetchStates } from '@/store/shapes';

export type TasksViewsState = EntitySlice<
  TasksViewRecord,
  { team: OwnerFetchStates; project: OwnerFetchStates }
>;

export const initialState: TasksViewsState = { items: [], fetchInfo: { team: { all: {} }, project: {} } };

export const tasksViews = (state = initialState, _action: Action): TasksViewsState => state;
