import type { Id, LinkedAccount, TeamRecord } from '@/store/records';
import { createSlice, on, onItems, type Reaction, withNewPicture } from '@/store/entity_slice';
import {
  changeRecords,
  dropRecords,
  putFirst,
  storedFirst,
  withFields,
  withIds,
  withoutIds,
} from '@/store/record_list';
import { onLeavingTeam } from '@/store/upkeep';

/** `is_current`: the team that the user works in. */
export type StoredTeam = TeamRecord & { is_current?: boolean };

export interface TeamsState {
  items: StoredTeam[];
  linkedTeams: LinkedAccount[];
  /** the user's own account, while a linked one is signed in */
  origin?: LinkedAccount;
  loading: boolean;
  fetched: boolean;
  error: boolean;
  currentTeamFetched: boolean;
  currentTeamFetchError: boolean;
}

interface ListAnswer {
  items: StoredTeam[];
  offset?: number;
  hasMore?: boolean;
}

const initialState: TeamsState = {
  items: [],
  linkedTeams: [],
  loading: true,
  fetched: false,
  error: false,
  currentTeamFetched: false,
  currentTeamFetchError: false,
};

const changeCurrent = (
  change: (team: StoredTeam, payload: any) => Partial<StoredTeam>,
): Reaction<TeamsState> =>
  onItems<StoredTeam>((items, payload) =>
    changeRecords(items, (team) => (team.is_current ? withFields(team, change(team, payload)) : team)),
  );

/** The owner is no member, or would be shown twice. */
const addMembers = (getMembers: (payload: any) => Id[] | undefined) =>
  changeCurrent((team, payload) => ({
    members: withIds(
      team.members,
      getMembers(payload)?.filter((id) => id !== team.owner),
    ),
  }));

/** Only the fetch of the current team says which one that is. */
const isOther = ({ is_current }: StoredTeam) => !is_current;

/** Nobody tells what becomes of the other teams: the whole list lacks those that the user has left. */
function withListed(stored: StoredTeam[], { items, offset, hasMore }: ListAnswer): StoredTeam[] {
  const all = storedFirst(stored, items, isOther);
  if (offset || hasMore) return all;
  const ids = new Set(items.map(({ id }) => id));
  return dropRecords(all, (team) => isOther(team) && !ids.has(team.id));
}

export const teams = createSlice(
  initialState,
  {
    // The other accounts stay at hand for the next switch; signing out forgets them, for they hold their tokens.
    TEAM_CHANGE: ({ linkedTeams, origin }) => ({ ...initialState, linkedTeams, ...(origin && { origin }) }),
    ORIGIN_ACCOUNT_SET: (state, { account }) => ({ ...state, origin: account }),

    TEAMS_FETCH_SUCCEEDED: (state, answer) =>
      answer.items
        ? { ...state, items: withListed(state.items, answer), loading: false, fetched: true, error: false }
        : state,
    TEAMS_FETCH_FAILED: (state) => ({ ...state, loading: false, fetched: true, error: true }),
    LINKED_TEAMS_FETCH_SUCCEEDED: (state, { items }) => (items ? { ...state, linkedTeams: items } : state),
    TEAM_FETCH_REQUESTED: changeCurrent(() => ({ shouldRefetch: undefined })),
    TEAM_FETCH_SUCCEEDED: (state, { team }) =>
      team
        ? {
            ...state,
            items: putFirst(state.items, { ...team, is_current: true }),
            currentTeamFetched: true,
            currentTeamFetchError: false,
          }
        : state,
    TEAM_FETCH_FAILED: (state) => ({ ...state, currentTeamFetched: true, currentTeamFetchError: true }),

    TEAM_UPDATE_REQUESTED: changeCurrent((_team, { teamProps = {} }) => withNewPicture(teamProps, 'logo')),
    TEAM_UPDATE_SOCKET: onItems<StoredTeam>((items, { teamUrl, team: fields = {} }) =>
      changeRecords(items, (team) => (teamUrl && team.url === teamUrl ? withFields(team, fields) : team)),
    ),
    TEAM_REMOVE_SOCKET: onItems<StoredTeam>((items, { teamUrl }) =>
      teamUrl ? dropRecords(items, ({ url }) => url === teamUrl) : items,
    ),
    ...on(
      ['PROJECT_START_REQUESTED', 'PROJECT_START_SOCKET'],
      changeCurrent(() => ({ start_passed: true })),
    ),

    ...on(
      ['TEAM_INVITE_USERS_SUCCEEDED', 'PROJECT_INVITE_USERS_SUCCEEDED'],
      addMembers(({ users }) => users),
    ),
    PROJECT_ADD_SOCKET: addMembers(({ project }) => project?.members),
    // Whoever comes as a whole record belongs to the team.
    ...on(
      ['USER_UPDATE_SOCKET', 'USER_INVITE_ACCEPT_SOCKET'],
      addMembers(({ user }) => user?.id && [user.id]),
    ),
    ...onLeavingTeam(changeCurrent((team, { userId }) => ({ members: withoutIds(team.members, [userId]) }))),
  },
  ['LOGOUT'],
);
