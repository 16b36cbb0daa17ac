import type { Id, UserRecord } from '@/store/records';
import type { Action } from '@/store/shapes';

export interface UsersState {
  items: UserRecord[];
  currentUserId: Id | null;
  currentUserFetched: boolean;
  currentUserLoading: boolean;
  teamUsersFetched: boolean;
}

export const initialState: UsersState = {
  items: [],
  currentUserId: null,
  currentUserFetched: false,
  currentUserLoading: true,
  teamUsersFetched: false,
};

export const users = (state = initialState, _action: Action): UsersState => state;
