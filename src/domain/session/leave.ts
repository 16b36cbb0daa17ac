import { appLoading, auth } from '@/navigation/layouts';
import { logError } from '@/core/log';
import { dismissOverlay, navigateToMyTasks, setRoot, showOverlay } from '@/navigation/openers';
import { connectSession } from '@/core/request';
import { trackEvent } from '@/core/tracking';
import { delay } from '@/core/utils';
import { forgetKeptSteps, forgetTeamSteps } from '@/domain/docs/kept_steps';
import { forgetAllUnsent, forgetTeamUnsent } from '@/domain/messages/unsent';
import { watchOtherTabs } from '@/platform/other_tabs';
import { storage } from '@/platform/storage';
import { store } from '@/store';
import { getMasterToken, getTeamToken, getTeamUrl } from '@/store/accessors';

import * as calls from './calls';
import { forgetOrigin, getOrigin, isSameAccount, readOrigin, rememberOrigin } from './origin';
import { keepTeamUrl, readLoginDetails, saveAuth, type SessionValues } from './session';

// The old screen moves away before what it shows is emptied.
const SCREEN_CHANGE_MS = 500;

/** What other parts of the app must do when somebody signs out. */
interface Farewell {
  clearQueryCache(): void;
  /** takes this device off the account's push messages */
  removePushRegistration(masterToken: string): Promise<unknown>;
}

let farewell: Farewell | undefined;

/** Called once at start: gives the request client its session, and signing out what it needs from above. */
export function connectAuth(parts: Farewell): void {
  farewell = parts;
  connectSession({ getMasterToken, getTeamToken, getTeamUrl, logout: endSession });
  watchOtherTabs('masterToken', () => followOtherTab().catch((error) => logError('general', error)));
}

/**
 * Shows the sign-in screen at once; the session and all records go half a second later, and with them what was never
 * sent: `mayLeave` asks for that.
 */
export function logout(): void {
  setRoot(auth());
  setTimeout(forgetSession, SCREEN_CHANGE_MS);
}

const forgetSession = () => replaceSession({}, { forgetTexts: [forgetKeptSteps, forgetAllUnsent] });

/** For a user who has deleted the team that is open. What they wrote in others waits for them. */
export function leaveDeletedTeam(): void {
  setRoot(auth());
  setTimeout(
    () => replaceSession({}, { forgetTexts: [forgetTeamSteps, forgetTeamUnsent] }),
    SCREEN_CHANGE_MS,
  );
}

/**
 * For a user who has not asked to log out: the service has ended the session, or another tab of the browser, or somebody
 * has taken them out of the team. They may come back, and what they wrote waits for them. Another tab may have a newer
 * session, which stays.
 */
export function endSession(): void {
  setRoot(auth());
  setTimeout(async () => {
    const stored = await readLoginDetails().catch((): SessionValues => ({}));
    const isOwn = !stored.masterToken || stored.masterToken === getMasterToken();
    await replaceSession({}, { isOwn });
  }, SCREEN_CHANGE_MS);
}

/** When another tab of the browser has signed out, or somebody else in, this one shows nothing of the user any more. */
async function followOtherTab(): Promise<void> {
  const { masterToken } = await readLoginDetails();
  // In a workspace of a linked account the user is still the same.
  const stored = masterToken && ((await readOrigin())?.master_token ?? masterToken);
  const own = getOrigin()?.master_token ?? getMasterToken();
  if (own && !isSameAccount(stored, own)) endSession();
}

/**
 * Nothing of the former user is left to the next one, neither here nor at the service. What the service doesn't have yet
 * waits for the user who has written it, unless they have chosen to lose it.
 */
function replaceSession(
  next: SessionValues,
  { isOwn = true, forgetTexts = [] as (() => Promise<void>)[] } = {},
): Promise<void> {
  endAtService();
  // Before the store forgets whose they are.
  for (const forget of [...(isOwn ? [forgetOrigin] : []), ...forgetTexts])
    forget().catch((error) => logError('general', error));
  farewell?.clearQueryCache();
  const saved = saveAuth(next, isOwn);
  saved.catch((error) => logError('general', error));
  store.dispatch({ type: 'RESET_STORE', payload: next });
  for (const type of ['TEAM_CHANGE', 'LOGOUT']) store.dispatch({ type });
  return saved;
}

/** Before another account is signed in over the open one: what was typed goes out with its screens, as its writer's. */
export async function closeScreens(): Promise<void> {
  setRoot(auth());
  await delay(SCREEN_CHANGE_MS);
}

/** Signs an account in, for the next starts too. One that is signed in over another logs that one out. */
export async function startSession(next: SessionValues): Promise<void> {
  const current = getMasterToken();
  if (current && !isSameAccount(current, next.masterToken)) await replaceSession(next);
  else await saveAuth(next, true);
}

/** The push registration can only be removed while the account's token still counts. Nobody hears of a failure. */
async function endAtService(): Promise<void> {
  const [masterToken, teamToken, teamUrl] = [getMasterToken(), getTeamToken() || '', getTeamUrl()];
  const tokens = [masterToken, teamToken, getOrigin()?.master_token].flatMap((token) => token || []);
  if (!tokens.length) return;
  if (masterToken) await farewell?.removePushRegistration(masterToken).catch(() => undefined);
  // Without a team it goes unsigned: the session that is open by then may be the next user's.
  await calls.logout(tokens, teamToken, teamUrl ?? undefined).catch(() => undefined);
}

/**
 * Moves to another team of the account; its first load then opens `path`, a path of the web app. `tokens` come with
 * a team of a linked account, which is then the one that is signed in.
 */
export async function switchTeam(
  teamUrl: string,
  path?: string,
  tokens?: { masterToken: string; teamToken: string },
): Promise<void> {
  trackEvent('TEAM.URL_CHANGE', { teamUrl });
  store.dispatch({ type: 'BEFORE_TEAM_CHANGE' });
  showOverlay(appLoading({ onEnd: dismissOverlay }));
  await delay(SCREEN_CHANGE_MS);
  navigateToMyTasks();
  if (path) await storage.setItem('initialRoute', path);
  if (tokens) {
    await rememberOrigin(tokens.masterToken);
    return saveAuth({ ...tokens, teamUrl }, true);
  }
  await keepTeamUrl(teamUrl);
}
