import { useSelector } from 'react-redux';

import * as teams from '@/api/teams';
import { logError } from '@/core/log';
import { setUserTrackingProp, trackEvent } from '@/core/tracking';
import { secureStorage, storage } from '@/platform/storage';
import type { KeyValueStorage } from '@/platform/types';
import { dispatchPromise } from '@/store';
import type { RootState } from '@/store/root_reducer';
import type { AuthState } from '@/store/slices/session';

import * as calls from './calls';

// The session is the account's token, the team's url name and the team's token. The store holds it while the app
// runs, the device between runs.

/** The session's values; null and missing both mean "none". */
export type SessionValues = { [Value in keyof AuthState]?: string | null };

/** Takes all three at once: a missing one is forgotten. */
export const setAuthDetails = ({ masterToken, teamToken, teamUrl }: SessionValues) =>
  dispatchPromise({ type: 'AUTH_DETAILS_SET_REQUESTED', payload: { masterToken, teamToken, teamUrl } });

export const setMasterToken = (masterToken: string) =>
  dispatchPromise({ type: 'MASTER_TOKEN_SET_REQUESTED', payload: { masterToken } });

export const setTeamToken = (teamUrl: string, teamToken: string) =>
  dispatchPromise({ type: 'TEAM_TOKEN_SET_REQUESTED', payload: { teamUrl, teamToken } });

export const setTeamUrl = (teamUrl: string) =>
  dispatchPromise({ type: 'TEAM_URL_SET_REQUESTED', payload: { teamUrl } });

export const removeTeamToken = (teamUrl: string) =>
  dispatchPromise({ type: 'TEAM_TOKEN_REMOVE_REQUESTED', payload: { teamUrl } });

export const fetchAuthDetails = () => dispatchPromise({ type: 'AUTH_DETAILS_FETCH_REQUESTED' });

export const useMasterToken = () => useSelector((state: RootState) => state.auth.masterToken);

const keep = (place: KeyValueStorage, key: string, value?: string | null) =>
  value == null ? place.removeItem(key) : place.setItem(key, value);

export const storeTeamToken = (teamToken?: string | null) => keep(secureStorage, 'teamToken', teamToken);

/** Keeps the session for the next start; a missing value is removed. */
export async function storeLoginDetails({ teamUrl, masterToken, teamToken }: SessionValues): Promise<void> {
  await keep(storage, 'teamUrl', teamUrl);
  await keep(secureStorage, 'masterToken', masterToken);
  await storeTeamToken(teamToken);
}

/** Names the open team, also for the next start. */
export async function keepTeamUrl(teamUrl: string): Promise<void> {
  setTeamUrl(teamUrl);
  await keep(storage, 'teamUrl', teamUrl || null);
}

/** What `storeLoginDetails` kept. */
export const readLoginDetails = async (): Promise<SessionValues> => ({
  masterToken: await secureStorage.getItem('masterToken'),
  teamUrl: await storage.getItem('teamUrl'),
  teamToken: await secureStorage.getItem('teamToken'),
});

/** Sets the whole session; with `persist` the next start finds it too. */
export async function saveAuth(session: SessionValues, persist = false): Promise<void> {
  await setAuthDetails(session);
  // A device without room for them lets the user in all the same, until the next start.
  if (persist) await storeLoginDetails(session).catch((error) => logError('general', error));
}

// What fails from here on is the caller's to show.

const toSignIn = ({ master_token, team_tokens, additionalAuth }: calls.SignInAnswer) => ({
  masterToken: master_token,
  teamTokens: team_tokens,
  additionalAuth,
});

/** With `additionalAuth` in the result, the user is only signed in after the code of their authenticator. */
export async function login({ email, password }: { email: string; password: string }) {
  const answer = await calls.login({ email, password });
  if (!answer.additionalAuth) await trackEvent('USER.LOGIN', { method: 'Web' });
  return toSignIn(answer);
}

/** The second step of such a sign-in; `token` is the code. */
export async function loginWithCode(values: { token: string; email: string; password: string }) {
  const answer = await calls.loginWithToken(values);
  await trackEvent('USER.LOGIN', { method: 'Web' });
  return toSignIn(answer);
}

interface NewTeam {
  url: string;
  name: string;
  logo?: Parameters<typeof teams.createTeam>[0]['logo'];
  chat_disabled?: boolean;
  signup?: boolean;
}

/** Creates a team and enters it. */
export async function createTeam({ url, name, logo, chat_disabled, signup }: NewTeam): Promise<void> {
  const { token } = await teams.createTeam({ url, name, logo, chat_disabled, signup });
  setTeamToken(url, token);
  setTeamUrl(url);
  setUserTrackingProp('chatDisabled', chat_disabled);
}
