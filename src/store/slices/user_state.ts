import type { UserStateRecord } from '@/store/records';
import { createSlice, on } from '@/store/entity_slice';
import type { FetchState } from '@/store/shapes';

/** The user's own arrangement of the app, which the service keeps. */
export interface UserStateState {
  state: UserStateRecord;
  fetchInfo: FetchState;
}

const initialState: UserStateState = {
  state: {},
  fetchInfo: { loading: true, fetched: false, error: false },
};

export const userState = createSlice(
  initialState,
  {
    ...on(['TEAM_CHANGE', 'RESET_STORE'], () => ({ state: {}, fetchInfo: {} })),

    USER_STATE_FETCH_REQUESTED: (slice) => ({
      ...slice,
      fetchInfo: { ...slice.fetchInfo, loading: true },
    }),
    USER_STATE_FETCH_SUCCEEDED: (slice, { state }) =>
      state ? { state, fetchInfo: { loading: false, fetched: true, error: false } } : slice,
    USER_STATE_FETCH_FAILED: (slice) => ({
      ...slice,
      fetchInfo: { loading: false, fetched: true, error: true },
    }),
    USER_STATE_SUBTEAMS_UPDATE_REQUESTED: ({ state, fetchInfo }, { collapsed }) => ({
      state: { ...state, subteams: { ...state.subteams, collapsed } },
      fetchInfo,
    }),
  },
  [],
);
