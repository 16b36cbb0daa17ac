import { normalizeDateForServer } from '@/core/dates';
import { convertToFormData } from '@/core/utils';
import type { LocalFile } from '@/platform/types';
import type {
  Id,
  NotificationSetting,
  SocketEventFrame,
  UserRecord,
  UserStatusRecord,
} from '@/store/records';

import { del, get, post, put, restCall } from './requests/call';
import { family, listFamily, recordFamily } from './requests/families';
import { type Page, segment } from './requests/fields';
import { addReader } from './requests/refused_changes';

export const fetchUsers = restCall(({ limit, offset }: Page) =>
  get('members', { limit, offset }, { requires: 'items' }),
);

export const fetchUser = restCall((id: Id) => get<UserRecord>(`members/${id}`, undefined, { quiet: true }));

/** The user as a member of the team; with `masterUser` as the owner of the account. */
export const fetchCurrentUser = restCall((masterUser?: boolean, token?: string) =>
  get<UserRecord & { self: true }>(
    'users/me',
    { type: masterUser ? 'master' : 'team' },
    { account: Boolean(masterUser), token, read: (body) => ({ ...body, self: true }) },
  ),
);

export const fetchUserBasicInfo = restCall((token?: string) =>
  get('api/members/basicinfo', undefined, { token, quiet: true }),
);

/** The ids of all records that the user follows. */
export const fetchSubscriptions = restCall(() => get<Id[]>('users/me/subscriptions'));

interface CurrentUserProps extends Omit<Partial<UserRecord>, 'avatar' | 'notificationSettings'> {
  avatar?: LocalFile | null;
  password?: string;
  trello_token?: string | null;
  team_id?: Id;
  tour_passed?: string;
  help_skipped?: string;
  notificationSettings?: unknown;
}

const asText = (value?: string | number) => (value ? String(value) : value);

export const updateCurrentUser = restCall((props: CurrentUserProps) => {
  const body = {
    tz: asText(props.tz),
    tz_offset: asText(props.tz_offset),
    tz_iana: asText(props.tz_iana),
    theme: props.theme,
    name: props.name,
    avatar: props.avatar,
    email: props.email,
    password: props.password,
    trello_token: props.trello_token,
    team_id: props.team_id,
    tour_passed: props.tour_passed,
    help_skipped: props.help_skipped,
    date_format: props.date_format,
    time_format: props.time_format,
    week_start: props.week_start,
    language: props.language,
    notificationSettings: props.notificationSettings,
  };
  return put('users/me', props.avatar ? convertToFormData(body) : body, { account: true });
});

export const updateCurrentUserPassword = restCall(
  ({ new_password, old_password }: { new_password: string; old_password: string }) =>
    put('users/me/password', { new_password, old_password }, { account: true }),
);

export const updateCurrentUserEmail = restCall(({ email, password }: { email: string; password: string }) =>
  put('users/me/email', { email, password }, { account: true }),
);

export const deleteCurrentUser = restCall(() => del('users/me', undefined, { account: true }));

export const updateCurrentUserStatus = restCall((status: Partial<UserStatusRecord>) =>
  put('users/me/status', status),
);

interface EventsQuery extends Page {
  from?: Date | string | number;
}

/** What the socket sent while this device was away, oldest first. */
export const getCurrentUserEvents = restCall(({ from, limit, offset }: EventsQuery) =>
  get<{ events: SocketEventFrame[]; hasMore: boolean }>(
    'users/me/events',
    { from: normalizeDateForServer(from), limit, offset },
    { quiet: true },
  ),
);

export const unlinkSSO = restCall((provider: string) =>
  del('users/social', undefined, { params: { provider }, quiet: true }),
);

export const setNotificationSetting = restCall(({ type, action, transport }: NotificationSetting) =>
  put('users/me/settings', { type, action, transport }),
);

export const removeNotificationSetting = restCall(({ type, action, transport }: NotificationSetting) =>
  del('users/me/settings', { type, action, transport }),
);

export const updateUser = restCall(
  (
    id: Id,
    { role_id, story_points_capacity }: { role_id?: Id | null; story_points_capacity?: number | null },
  ) => put(`members/${id}`, { role: role_id, story_points_capacity }),
);

export const resendInvite = restCall((id: Id, projectId?: Id) =>
  post(`members/${id}`, undefined, { params: { project_id: projectId } }),
);

export const addUserLabels = restCall((id: Id, labels: Id[]) => put(`members/${id}/labels`, { labels }));

export const removeUserLabels = restCall((id: Id, labels: Id[]) => del(`members/${id}/labels`, { labels }));

/** From one project, from all projects, or from the team when neither is named. */
export const removeUser = restCall((id: Id, projectId?: Id, onlyProjects?: boolean) =>
  del(`members/${id}`, undefined, { params: { project_id: projectId, only_projects: onlyProjects } }),
);

/** The sign-in providers that are set up for an address or its domain. */
export const getSSOProviders = restCall((email: string) =>
  get<unknown[]>(`users/sso_providers/${segment(email)}`, undefined, {
    read: (body) => body.sso_providers,
  }),
);

export const fetchMembersStoryPoints = restCall(
  ({ from, to }: { from?: Date | string; to?: Date | string }) =>
    get('members/story_points', { from: normalizeDateForServer(from), to: normalizeDateForServer(to) }),
);

addReader('currentUser', {
  type: 'CURRENT_USER_FETCH',
  name: 'user',
  fetch: () => fetchCurrentUser.quietly(),
});

export const usersWorkers = [
  listFamily('USERS_FETCH', fetchUsers, 'users'),
  recordFamily('USER_FETCH', fetchUser, 'userId', 'user'),
  family('CURRENT_USER_FETCH', fetchCurrentUser, ['masterUser'], 'user'),
  family('SUBSCRIPTIONS_FETCH', fetchSubscriptions, [], 'subscriptions'),
  family('CURRENT_USER_UPDATE', updateCurrentUser, ['userProps'], 'user', () => ({ currentUser: 'me' })),
  family('CURRENT_USER_UPDATE_PASSWORD', updateCurrentUserPassword, ['userProps'], 'user'),
  family('CURRENT_USER_UPDATE_EMAIL', updateCurrentUserEmail, ['userProps'], 'user'),
  family('CURRENT_USER_UPDATE_STATUS', updateCurrentUserStatus, ['status'], 'user'),
  family('NOTIFICATION_SETTING_SET', setNotificationSetting, ['notificationSetting'], 'settings'),
  family('NOTIFICATION_SETTING_REMOVE', removeNotificationSetting, ['notificationSetting'], 'settings'),
  family('USER_UPDATE', updateUser, ['userId', 'userProps']),
  family('USER_INVITE_RESEND', resendInvite, ['userId', 'projectId']),
  family('USER_LABELS_ADD', addUserLabels, ['userId', 'labels']),
  family('USER_LABELS_REMOVE', removeUserLabels, ['userId', 'labels']),
  family('USER_REMOVE', removeUser, ['userId', 'projectId', 'projectsOnly']),
];
