import type { UserStateRecord } from '@/store/records';
import type { Action, FetchState } from '@/store/shapes';

export interface UserStateState {
  state: UserStateRecord;
  fetchInfo: FetchState;
}

export const initialState: UserStateState = {
  state: {},
  fetchInfo: { loading: true, fetched: false, error: false },
};

export const userState = (state = initialState, _action: Action): UserStateState => state;
