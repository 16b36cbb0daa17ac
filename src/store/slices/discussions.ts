import type { DiscussionRecord } from '@/store/records';
import type { Action, EntitySlice, FetchState, OwnerFetchStates } from '@/store/shapes';

export type DiscussionsState = EntitySlice<DiscussionRecord, { team: FetchState; project: OwnerFetchStates }>;

export const initialState: DiscussionsState = {
  items: [],
  fetchInfo: { team: { loading: false, fetched: false }, project: {} },
};

export const discussions = (state = initialState, _action: Action): DiscussionsState => state;
