import { createContext, type ReactNode, useContext } from 'react';
import { useUnreadNotificationsQuery } from '@/domain/notifications';
import { getUnreadTasksNotifications } from '@/domain/notifications/rules';
import type { Id, NotificationRecord } from '@/store/records';

type Counts = ReadonlyMap<Id, number>;

const NONE: Counts = new Map();
const TaskUnreadCounts = createContext(NONE);

/** What happens in a subtask counts for its parent too. */
function countByTask(notifications: readonly NotificationRecord[]): Counts {
  const about = ({ association }: NotificationRecord) =>
    new Set([association?.id, association?.task_id].filter((id) => !!id) as Id[]);
  const ids = notifications.flatMap((notification) => [...about(notification)]);
  const counts = new Map<Id, number>();
  for (const notification of getUnreadTasksNotifications(notifications, ids))
    for (const id of about(notification)) counts.set(id, (counts.get(id) ?? 0) + 1);
  return counts;
}

/** Counts the unread notifications once for all rows of a list. */
export function TaskUnreadCountsProvider({ children }: { children: ReactNode }) {
  const { data = NONE } = useUnreadNotificationsQuery({ select: countByTask });
  return <TaskUnreadCounts value={data}>{children}</TaskUnreadCounts>;
}

/** How much of a task is unread, within the provider. */
export const useTaskUnreadCount = (id: Id) => useContext(TaskUnreadCounts).get(id);
