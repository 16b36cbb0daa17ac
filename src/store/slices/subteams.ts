import type { SubteamRecord } from '@/store/records';
import { addition, createSlice, creation, onItems, removal, singleFetch, update } from '@/store/entity_slice';
import {
  changeRecord,
  putFirst,
  storedFirst,
  withFields,
  withIds,
  withoutGone,
  withoutIds,
} from '@/store/record_list';
import { memberRemoval, onLeavingTeam } from '@/store/upkeep';

/** The portfolios. */
export interface SubteamsState {
  items: SubteamRecord[];
  /** also before the first fetch */
  loading: boolean;
  fetched: boolean;
  /** true, or what went wrong */
  error: boolean | string;
}

const initialState: SubteamsState = { items: [], loading: true, fetched: false, error: false };

const changeMembers = (change: typeof withIds) =>
  onItems<SubteamRecord>((items, { subteamId, users }) =>
    changeRecord(items, subteamId, (subteam) =>
      withFields(subteam, { members: change(subteam.members, users) }),
    ),
  );

export const subteams = createSlice(initialState, {
  SUBTEAMS_FETCH_REQUESTED: (state) => ({ ...state, loading: true, error: false }),
  SUBTEAMS_FETCH_SUCCEEDED: (state, { subteams: fetched, ...page }) =>
    fetched
      ? {
          items: withoutGone(storedFirst(state.items, fetched), page),
          loading: false,
          fetched: true,
          error: false,
        }
      : state,
  SUBTEAMS_FETCH_FAILED: (state, { message }) => ({
    ...state,
    loading: false,
    fetched: true,
    error: typeof message === 'string' && message ? message : true,
  }),
  ...singleFetch('SUBTEAM_FETCH', 'subteam'),

  ...creation('SUBTEAM_CREATE', 'subteam', putFirst),
  SUBTEAM_ADD_SOCKET: addition('subteam', putFirst),
  SUBTEAM_UPDATE_REQUESTED: update('subteam', { clearsUnset: true }),
  SUBTEAM_UPDATE_SOCKET: update('subteam', { clearsUnset: true, addsUnknown: true }),
  SUBTEAM_REMOVE_SOCKET: removal('subteam'),

  SUBTEAM_ADD_MEMBERS_SUCCEEDED: changeMembers(withIds),
  SUBTEAM_REMOVE_MEMBERS_SUCCEEDED: changeMembers(withoutIds),
  SUBTEAM_KICK_SOCKET: (state, { subteamId, userId }) =>
    changeMembers(withoutIds)(state, { subteamId, users: [userId] }),
  ...onLeavingTeam(memberRemoval('members')),
});
