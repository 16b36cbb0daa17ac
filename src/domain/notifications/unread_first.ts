import { weakMapMemoize } from 'reselect';
import { notificationIsUnread } from '@/domain/notifications/rules';
import type { Id, NotificationRecord } from '@/store/records';

type Notifications = readonly NotificationRecord[];

const countUnread = weakMapMemoize((notifications: Notifications) => {
  const counts = new Map<Id, number>();
  for (const { association } of notifications.filter(notificationIsUnread)) {
    if (association) counts.set(association.id, (counts.get(association.id) ?? 0) + 1);
  }
  return counts;
});

const sort = weakMapMemoize((records: readonly { id: Id }[], notifications: Notifications) => {
  const counts = countUnread(notifications);
  const getCount = ({ id }: { id: Id }) => counts.get(id) ?? 0;
  return records.some(getCount) ? [...records].sort((a, b) => getCount(b) - getCount(a)) : records;
});

/** Those with more unread notifications first; equals keep their order. */
export const putUnreadFirst = <Item extends { id: Id }>(
  records: readonly Item[],
  notifications?: Notifications | null,
): readonly Item[] => (notifications?.length ? (sort(records, notifications) as readonly Item[]) : records);
