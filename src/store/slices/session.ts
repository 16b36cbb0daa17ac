import type { Action } from '@/store/shapes';

/** The session's tokens are secrets: they are never logged or shown. */
export interface AuthState {
  /** of the account */
  masterToken?: string;
  /** of the current team */
  teamToken?: string;
  teamUrl?: string;
}

const initialState: AuthState = {};

const sessionOf = ({ masterToken, teamToken, teamUrl }: AuthState = {}): AuthState => ({
  masterToken,
  teamToken,
  teamUrl,
});

export const auth = (state = initialState, { type, payload }: Action): AuthState => {
  switch (type) {
    case 'AUTH_DETAILS_SET_REQUESTED':
    case 'RESET_STORE': // signing out sends it without a payload
      return sessionOf(payload);
    case 'MASTER_TOKEN_SET_REQUESTED':
      return { ...state, masterToken: payload.masterToken };
    case 'TEAM_TOKEN_SET_REQUESTED':
      return { ...state, teamToken: payload.teamToken, teamUrl: payload.teamUrl };
    case 'TEAM_URL_SET_REQUESTED':
      return { ...state, teamUrl: payload.teamUrl };
    default:
      return state;
  }
};
