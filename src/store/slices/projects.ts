import type { ProjectRecord } from '@/store/records';
import type { Action, EntitySlice, FetchState } from '@/store/shapes';

export type ProjectsState = EntitySlice<ProjectRecord, FetchState>;

export const initialState: ProjectsState = {
  items: [],
  fetchInfo: { loading: false, fetched: false, error: false },
};

export const projects = (state = initialState, _action: Action): ProjectsState => state;
