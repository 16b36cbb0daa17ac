import type { TaskRecord } from '@/store/records';
import type { Action, FetchState, OwnerFetchStates } from '@/store/shapes';

export interface TasksState {
  items: TaskRecord[];
  /** by group key; below it the state itself, or one for each owner */
  fetchInfo: Record<string, OwnerFetchStates | FetchState>;
}

export const initialState: TasksState = { items: [], fetchInfo: {} };

export const tasks = (state = initialState, _action: Action): TasksState => state;
