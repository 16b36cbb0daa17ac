import { createContext, useContext, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { notificationIsUnread } from '@/domain/notifications/rules';
import { useUnreadNotificationsQuery } from '@/domain/notifications';
import type { Id, NotificationRecord } from '@/store/records';
import { NotificationsBubble } from '@/shared/bubble';

type Counts = ReadonlyMap<Id, number>;

const NONE: Counts = new Map();
const UnreadCounts = createContext(NONE);

function countByRecord(notifications: readonly NotificationRecord[]): Counts {
  const counts = new Map<Id, number>();
  for (const { association } of notifications.filter(notificationIsUnread)) {
    if (association) counts.set(association.id, (counts.get(association.id) ?? 0) + 1);
  }
  return counts;
}

/** Counts the unread notifications once for all tiles: a query of its own takes a tenth of a tile's time. */
export function UnreadCountsProvider({ children }: { children: ReactNode }) {
  const { data = NONE } = useUnreadNotificationsQuery({ select: countByRecord });
  return <UnreadCounts.Provider value={data}>{children}</UnreadCounts.Provider>;
}

export const useUnreadCount = (taskId: Id) => useContext(UnreadCounts).get(taskId);

/** Over the corner of a tile. */
export function UnreadBubble({ count }: { count?: number }) {
  if (!count) return null;
  return (
    <View style={styles.corner}>
      <NotificationsBubble count={count} />
    </View>
  );
}

const styles = StyleSheet.create({ corner: { position: 'absolute', top: -5, right: -5 } });
