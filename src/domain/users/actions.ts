import type * as api from '@/api/users';
import { withInitials } from '@/domain/initials';
import { dispatchPromise, fetchResources } from '@/store';
import type { Id, NotificationSetting, UserRecord } from '@/store/records';

// The store shows each change at once; the promises settle when the service has answered.

/** `avatarBase64` shows a new photo until the service has an address for it. */
type CurrentUserProps = Parameters<typeof api.updateCurrentUser>[0] & { avatarBase64?: string };

export const fetchUsers = (fetchAll?: boolean): Promise<any> =>
  fetchResources('USERS_FETCH_REQUESTED', {}, fetchAll);

export const fetchUser = (userId: Id): Promise<UserRecord> =>
  dispatchPromise({ type: 'USER_FETCH_REQUESTED', payload: { userId } });

/** As a member of the team; with `masterUser` as the owner of the account. */
export const fetchCurrentUser = (masterUser?: boolean): Promise<UserRecord> =>
  dispatchPromise({ type: 'CURRENT_USER_FETCH_REQUESTED', payload: { masterUser } });

/** What the user follows. */
export const fetchSubscriptions = (): Promise<Id[]> =>
  dispatchPromise({ type: 'SUBSCRIPTIONS_FETCH_REQUESTED' });

/** With `preventSave` only the store changes. */
export const updateCurrentUser = (userProps: CurrentUserProps, preventSave?: boolean): Promise<any> =>
  dispatchPromise({
    type: 'CURRENT_USER_UPDATE_REQUESTED',
    payload: { userProps: withInitials(userProps) },
    preventSave,
  });

export const setNotificationSetting = (notificationSetting: NotificationSetting): Promise<any> =>
  dispatchPromise({ type: 'NOTIFICATION_SETTING_SET_REQUESTED', payload: { notificationSetting } });

export const removeNotificationSetting = (notificationSetting: NotificationSetting): Promise<any> =>
  dispatchPromise({ type: 'NOTIFICATION_SETTING_REMOVE_REQUESTED', payload: { notificationSetting } });

/** From one project, from all projects, or from the team when neither is named. */
export const removeUser = (userId: Id, projectId?: Id, projectsOnly?: boolean): Promise<any> =>
  dispatchPromise({ type: 'USER_REMOVE_REQUESTED', payload: { userId, projectId, projectsOnly } });

export const resendInvite = (userId: Id, projectId?: Id): Promise<any> =>
  dispatchPromise({ type: 'USER_INVITE_RESEND_REQUESTED', payload: { userId, projectId } });
