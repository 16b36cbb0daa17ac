import type { LinkedAccount, TeamRecord } from '@/store/records';
import type { Action } from '@/store/shapes';

export interface TeamsState {
  items: (TeamRecord & { is_current?: boolean })[];
  linkedTeams: LinkedAccount[];
  loading: boolean;
  fetched: boolean;
  error: boolean;
  currentTeamFetched: boolean;
  currentTeamFetchError: boolean;
}

export const initialState: TeamsState = {
  items: [],
  linkedTeams: [],
  loading: true,
  fetched: false,
  error: false,
  currentTeamFetched: false,
  currentTeamFetchError: false,
};

export const teams = (state = initialState, _action: Action): TeamsState => state;
