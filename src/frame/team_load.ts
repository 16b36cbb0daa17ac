import { takeEvery } from 'redux-saga/effects';
import { getTokenParam } from '@/core/device';
import { openPathname } from '@/domain/path_navigator';
import { delay } from '@/core/utils';
import { whenIdle } from '@/core/utils/async';
import { fetchCustomFields } from '@/domain/custom_fields/actions';
import { fetchExternalAccounts, fetchExternalAccountsTeam } from '@/domain/external_accounts/actions';
import { resumeAllSteps } from '@/domain/docs/resume_steps';
import { restoreUnsent } from '@/domain/messages/unsent';
import { fetchProjects } from '@/domain/projects/actions';
import { fetchRoles } from '@/domain/roles/actions';
import { fetchSubteams } from '@/domain/subteams/actions';
import { fetchTasksViews } from '@/domain/tasks_views/actions';
import { fetchLinkedTeams, fetchTeam, fetchTeams } from '@/domain/teams/actions';
import { fetchUserState } from '@/domain/user_state/actions';
import { fetchCurrentUser, fetchSubscriptions, fetchUsers, updateCurrentUser } from '@/domain/users/actions';
import { locale } from '@/platform/locale';
import { storage } from '@/platform/storage';
import { getParser } from '@/shared/markdown/parser';
import { dispatchPromise, store } from '@/store';
import { getCurrentTeam, getCurrentUser } from '@/store/accessors';
import { dropTeamLists } from './drop_team_lists';

const inBackground = (work: Promise<unknown>) => void work.catch(() => {}); // the request client has reported it

/** What everybody needs comes first, in order; the rest follows when the first screens have loaded. */
const STEPS: ((isFresh: boolean) => unknown)[] = [
  (isFresh) => (isFresh || !getCurrentTeam()) && fetchTeam(),
  (isFresh) => (isFresh || !getCurrentUser()) && fetchCurrentUser(),
  () => inBackground(restoreUnsent()),
  () => fetchRoles(),
  () => fetchUserState(),
  () => fetchUsers(),
  () => greetUser(),
  () => fetchSubteams(),
  () => fetchProjects(false),
  () => isFirstToAskForTasksViews() && fetchTasksViews(),
  () => openStoredRoute(),
  () => inBackground(resumeAllSteps()), // the route would close what it shows
  () => delay(500),
  () => inBackground(fetchTeams()),
  () => delay(1500),
  () => {
    inBackground(fetchSubscriptions());
    inBackground(fetchExternalAccounts().then(() => fetchExternalAccountsTeam()));
    inBackground(fetchProjects(true));
  },
  () => delay(500),
  () => {
    inBackground(fetchLinkedTeams());
    inBackground(fetchCustomFields());
  },
  () => inBackground(readFirstText()),
];

/** The first text takes several times as long to read as the next ones: nobody should wait for it at a tap. */
async function readFirstText(): Promise<void> {
  await whenIdle();
  const parser = getParser();
  await whenIdle();
  parser.parse('**Hello** from www.example.org', {});
}

/** My Work is there before this step, and doesn't wait for it. */
function isFirstToAskForTasksViews() {
  const { fetched, loading } = store.getState().tasksViews.fetchInfo.team.all ?? {};
  return !fetched && !loading;
}

const FIRST_PAUSE_MS = 5000;
const LONGEST_PAUSE_MS = 60_000;

let newestLoad = 0;
let hasFailed = false;
let failures = 0;
let lastMember: string | undefined;

/**
 * Loads the data of the current team. `isFresh`: what the store holds may be another team's, and goes. A newer load
 * ends the one before.
 */
export async function loadTeam(isFresh = true): Promise<void> {
  const load = ++newestLoad;
  setFailed(false);
  if (isFresh) {
    store.dispatch({ type: 'TEAM_CHANGE' });
    const member = getTokenParam(store.getState().auth.teamToken, 'member_id');
    if (lastMember && lastMember !== member) inBackground(dropTeamLists());
    lastMember = member;
  }
  try {
    for (const step of STEPS) {
      await step(isFresh);
      if (load !== newestLoad) return;
    }
    failures = 0;
  } catch {
    // The user has been told. Later steps build on earlier ones, so the load stops here.
    if (load !== newestLoad) return;
    setFailed(true);
    failures += 1;
    await delay(Math.min(FIRST_PAUSE_MS * 2 ** failures, LONGEST_PAUSE_MS));
    if (load === newestLoad) retryFailedLoad();
  }
}

function setFailed(next: boolean): void {
  if (next !== hasFailed) store.dispatch({ type: 'TEAM_LOAD_CHANGED', payload: { hasFailed: next } });
  hasFailed = next;
}

/** For a moment when it may work better. */
export function retryFailedLoad(): void {
  if (hasFailed) loadTeam(false);
}

/** A user who asks for what has failed asks for this, too. */
export function* retryOnDemand() {
  yield takeEvery('CONNECTION_RESTORED', retryFailedLoad);
}

export function stopLoad(): void {
  newestLoad += 1;
  setFailed(false);
}

/** What happens once in each team, when its people are known. */
function greetUser(): void {
  const user = getCurrentUser();
  if (!getCurrentTeam()) return;
  const timeZone = locale.getTimeZone();
  const offset = new Date().getTimezoneOffset();
  // The clocks of a zone change twice a year.
  if (user && (user.tz_iana !== timeZone || Number(user.tz_offset) !== offset)) {
    inBackground(updateCurrentUser({ tz: String(offset), tz_offset: offset, tz_iana: timeZone }));
  }
  store.dispatch({ type: 'APP_PROPS_FETCH_REQUESTED' });
  const enableChat = (config?: { widget?: boolean }) => {
    if (!config?.widget) store.dispatch({ type: 'TEAMCHAT_WIDGET_ENABLE_REQUESTED' });
  };
  inBackground(dispatchPromise({ type: 'TEAMCHAT_CONFIG_FETCH_REQUESTED' }).then(enableChat));
}

/** Where a link or a notification of this team wanted to lead before the team was there. */
async function openStoredRoute(): Promise<void> {
  const path = await storage.getItem('initialRoute');
  if (!path) return;
  // A short link may lead to another of the user's teams.
  if (/^\/?l\//.test(path)) await fetchTeams().catch(() => undefined);
  openPathname(path);
  inBackground(storage.removeItem('initialRoute'));
}
