import { dropNotifications, markRead, markUnread } from '@/domain/notifications';
import { QUERY_KEY, schemifyFn } from '@/domain/notifications/record';
import { QUERY_KEY as TEAM_COUNTS, schemifyFn as makeCount } from '@/domain/notifications/team_counts';
import { getCurrentTeam } from '@/store/accessors';
import type { NotificationRecord, TeamNotificationsCountRecord } from '@/store/records';
import { addItemFromEvent, updateFromEvent, updateItemFromEvent } from './cache_edits';
import type { Listeners } from './hub';

const KEY = [QUERY_KEY] as const;

const updateByIds = (update: typeof dropNotifications) =>
  updateFromEvent<NotificationRecord>(KEY, (notifications, { ids = [] }) => update(notifications, ids));

const add = addItemFromEvent(KEY, schemifyFn);

export const notificationListeners: Listeners = {
  // The user hears from all their teams, but the list holds those of the open one: others lead nowhere here.
  new_notification(notification, context) {
    const { team } = notification;
    if (!team?.id || team.id === getCurrentTeam()?.id) add(notification, context);
  },
  notification_update: updateItemFromEvent(KEY),
  notification_read: updateByIds(markRead),
  notification_unread: updateByIds(markUnread),
  notification_remove: updateByIds(dropNotifications),
  notifications_count_updated: updateFromEvent<TeamNotificationsCountRecord>(
    [TEAM_COUNTS],
    (counts = [], { team_id, count }) => {
      const news = makeCount({ id: team_id, count });
      return counts.some(({ id }) => id === team_id)
        ? counts.map((held) => (held.id === team_id ? news : held))
        : [...counts, news];
    },
  ),
};
