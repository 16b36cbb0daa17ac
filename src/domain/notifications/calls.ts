import { del, get, post, restCall } from '@/api/requests/call';
import type { PageRequest } from '@/cache/queries';
import type { Id, NotificationRecord } from '@/store/records';

/** The actions to show of each type. */
export type NotificationFilters = { [Type in NotificationRecord['type']]?: readonly string[] };

export interface NotificationsQuery {
  unread_only?: boolean;
  triggered_by?: Id;
  filters?: NotificationFilters;
}

// Nobody waits for these, so their failures show no alert.
const QUIET = { quiet: true };

export const fetchNotifications = restCall(
  ({ unread_only = false, triggered_by, filters }: NotificationsQuery, { offset, limit }: PageRequest) =>
    get(
      'notifications',
      { limit, offset, unread_only, filters: filters && JSON.stringify(filters), triggered_by },
      {
        ...QUIET,
        read: ({ items, notifications, hasMore }): { items?: NotificationRecord[]; hasMore?: boolean } => ({
          items: items ?? notifications,
          hasMore,
        }),
      },
    ),
);

export const readNotifications = restCall((ids: readonly Id[]) =>
  post('notifications/read', { notifications_ids: ids }, QUIET),
);

export const unreadNotifications = restCall((ids: readonly Id[]) =>
  post('notifications/unread', { notifications_ids: ids }, QUIET),
);

export const removeNotifications = restCall((ids: readonly Id[]) =>
  del('notifications', { notifications_ids: ids }, QUIET),
);

export const readAllNotifications = restCall(() => post('notifications/read-all', undefined, QUIET));
