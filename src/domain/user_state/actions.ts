import { dispatchPromise } from '@/store';
import type { Id, UserStateRecord } from '@/store/records';

/** The user's own arrangement of the app. */
export const fetchUserState = (): Promise<UserStateRecord> =>
  dispatchPromise({ type: 'USER_STATE_FETCH_REQUESTED', payload: {} });

/** `collapsed` is the whole list of portfolios that the sidebar shows closed. */
export const updateSubteamsUserState = ({ collapsed = [] }: { collapsed?: Id[] } = {}): Promise<any> =>
  dispatchPromise({ type: 'USER_STATE_SUBTEAMS_UPDATE_REQUESTED', payload: { collapsed } });
