import { FILTERS, notificationIsUnread } from '@/domain/notifications/rules';
import type { NotificationRecord } from '@/store/records';

export type TabId = 'all' | 'assigned' | 'mentioned' | 'shared';
export type ReadFilter = 'all' | 'read' | 'unread';

/** What the tab and the read filter leave of the list. */
export function narrow(
  notifications: readonly NotificationRecord[],
  tab: TabId,
  readFilter: ReadFilter,
): readonly NotificationRecord[] {
  const kinds = FILTERS[tab];
  if (!kinds && readFilter === 'all') return notifications;
  return notifications.filter((notification) => {
    const isOfTab = !kinds || kinds.includes(`${notification.type}.${notification.action}`);
    return (
      isOfTab && (readFilter === 'all' || notificationIsUnread(notification) === (readFilter === 'unread'))
    );
  });
}
