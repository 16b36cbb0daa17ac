import { useOptimisticMutation } from '@/cache/mutations';
import type { Id, NotificationRecord } from '@/store/records';
import { readAllNotifications, readNotifications, removeNotifications, unreadNotifications } from './calls';
import { QUERY_KEY } from './record';

type Notifications = readonly NotificationRecord[];

const setRead =
  (is_read: boolean) =>
  (notifications: Notifications = [], ids?: readonly Id[] | void): Notifications => {
    const wanted = ids && new Set(ids);
    return notifications.map((notification) =>
      (!wanted || wanted.has(notification.id)) && !!notification.is_read !== is_read
        ? { ...notification, is_read }
        : notification,
    );
  };

/** Without ids all of them. */
export const markRead = setRead(true);
export const markUnread = setRead(false);

export function dropNotifications(notifications: Notifications = [], ids: readonly Id[] = []): Notifications {
  const dropped = new Set(ids);
  return notifications.filter(({ id }) => !dropped.has(id));
}

const KEY = [QUERY_KEY] as const;

export const useReadNotificationsMutation = () =>
  useOptimisticMutation<NotificationRecord, readonly Id[], unknown>(KEY, readNotifications, markRead);

export const useUnreadNotificationsMutation = () =>
  useOptimisticMutation<NotificationRecord, readonly Id[], unknown>(KEY, unreadNotifications, markUnread);

export const useRemoveNotificationsMutation = () =>
  useOptimisticMutation<NotificationRecord, readonly Id[], unknown>(
    KEY,
    removeNotifications,
    dropNotifications,
  );

export const useReadAllNotificationsMutation = () =>
  useOptimisticMutation<NotificationRecord, void, unknown>(KEY, readAllNotifications, markRead);
