import type { DocRecord } from '@/store/records';
import type { Action, EntitySlice, OwnerFetchStates } from '@/store/shapes';

export type DocsState = EntitySlice<
  DocRecord,
  Record<'user' | 'project' | 'folder' | 'pages', OwnerFetchStates>
>;

export const initialState: DocsState = {
  items: [],
  fetchInfo: { user: {}, project: {}, folder: {}, pages: {} },
};

export const docs = (state = initialState, _action: Action): DocsState => state;
