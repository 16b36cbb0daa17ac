import { config, isAndroid } from '@/core/config';
import { delay } from '@/core/utils';
import { storage } from '@/platform/storage';
// eslint-disable-next-line import/no-restricted-paths -- types only
import type { TeamRecord, UserRecord } from '@/store/records';
import { TRACKING_EVENTS } from './events';

type Properties = Record<string, unknown>;

export interface AnalyticsClient {
  setUserId(id: string): void;
  logEvent(name: string): void;
}

export interface SupportChatClient {
  logIn(user: { userId: string; email?: string }): Promise<unknown>;
  logOut(): Promise<unknown>;
  updateUser(attributes: Properties): Promise<unknown>;
  logEvent(name: string, metadata: Properties): void;
  showComposer(): void;
}

// This build has neither client, and then nothing is sent.
let analytics: AnalyticsClient | undefined;
let supportChat: SupportChatClient | undefined;

export function connectTracking(clients: {
  analytics?: AnalyticsClient;
  supportChat?: SupportChatClient;
}): void {
  // The analytics service serves the other platforms only.
  analytics = isAndroid ? undefined : clients.analytics;
  supportChat = clients.supportChat;
}

// Set by an account or a team that must never be tracked, and then for the rest of the run.
let isExcluded = false;

const isTracking = () => config.EVENTS_TRACKING_ENABLED && !isExcluded;

/** Records a usage event; a name that the catalogue lacks sends nothing. */
export async function trackEvent(event: string, properties: Properties = {}): Promise<void> {
  const action = TRACKING_EVENTS[event];
  if (!action || !isTracking()) return;
  const { ga, intercom } = typeof action === 'string' ? { ga: action, intercom: action } : action;
  if (config.GA_TRACKING_ENABLED) analytics?.logEvent(ga.replace(/\s/g, '_'));
  if (config.INTERCOM_ENABLED) supportChat?.logEvent(intercom, { ...properties });
}

/** Tells both services who is signed in, and to which team. */
export function setTrackingIdentifyDetails(user?: UserRecord | null, team?: TeamRecord | null): void {
  if (!isTracking() || !user || !team) return;
  const { BLOCK_EXCLUDED_ACCOUNTS, EXCLUDED_ACCOUNTS, EXCLUDED_TEAMS } = config;
  isExcluded =
    BLOCK_EXCLUDED_ACCOUNTS &&
    (EXCLUDED_ACCOUNTS.some((pattern) => pattern.test(user.email ?? '')) ||
      EXCLUDED_TEAMS.some((pattern) => pattern.test(team.url ?? '')));
  if (isExcluded) return;
  if (config.GA_TRACKING_ENABLED) analytics?.setUserId(user.id);
  if (config.INTERCOM_ENABLED) updateSupportChat(getIdentity(user, team));
}

const ROLE_FLAGS: Record<string, string> = {
  owner: 'is_owner',
  manager: 'is_admin',
  regular: 'is_member',
  client: 'is_guest',
};

function getIdentity(user: UserRecord, team: TeamRecord): Properties {
  const { id, url, name, created_at } = team as TeamRecord & { created_at?: string };
  const teamUrl = `https://${url}.${config.PRODUCTION_APP_DOMAIN}`;
  return {
    user_id: user.user_id,
    email: user.email,
    name: user.name,
    team: url,
    theme: user.theme,
    team_url: teamUrl,
    create_project_url: `${teamUrl}/create-project`,
    invite_team_url: `${teamUrl}/settings/team/current/people`,
    language: user.language,
    [ROLE_FLAGS[user.role ?? ''] ?? 'is_custom_role']: true,
    company: { id, url, name, created_at },
  };
}

export function setUserTrackingProp(name: string, value: unknown): void {
  if (isTracking() && config.INTERCOM_ENABLED) updateSupportChat({ [name]: value });
}

/** Tells the support chat about a new account, which may need help before anything is tracked. */
export function trackSignup(
  _accountId: string | undefined,
  name: string,
  email: string,
  provider?: string,
): void {
  updateSupportChat({ name, email });
  supportChat?.logEvent('signup', { name, email, provider });
}

/** Opens the support chat; false when this build has none. */
export function openIntercom(): boolean {
  supportChat?.showComposer();
  return !!supportChat;
}

const LAST_USER_KEY = 'intercom_user_id';
const LOG_OUT_PAUSE_MS = 1000;
let loggedInUserId: unknown;

// Nobody waits for the support chat, and none of its failures concerns the user.
function updateSupportChat(attributes: Properties): void {
  if (supportChat) sendToSupportChat(supportChat, attributes).catch(() => {});
}

async function sendToSupportChat(chat: SupportChatClient, attributes: Properties): Promise<void> {
  const { user_id: userId, email } = attributes as { user_id?: string; email?: string };
  if (userId && userId !== loggedInUserId) {
    loggedInUserId = userId; // at once: updates that come meanwhile must not log in again
    if ((await storage.getItem(LAST_USER_KEY)) !== userId) {
      await chat.logOut();
      await delay(LOG_OUT_PAUSE_MS);
    }
    await chat.logIn({ userId, email });
    await storage.setItem(LAST_USER_KEY, userId);
  }
  await chat.updateUser(attributes);
}
