import { useContext, useEffect, useEffectEvent, useRef, useState } from 'react';
import { AppStateContext } from '@/domain/app_state';
import { NO_ITEMS } from '@/domain/list_selector';
import {
  useReadNotificationsMutation,
  useUnreadNonMessageNotificationsByAssociationId,
  useUnreadNotificationsByAssociationId,
  useUnreadNotificationsByEntityKey,
  useUnreadNotificationsByMessageIds,
  useUnreadProjectNotificationsByAction,
  useUnreadProjectNotificationsByType,
} from '@/domain/notifications';
import { useIsInSight } from '@/navigation/shown_component';
import { push } from '@/platform/push';
import type { Id, NotificationRecord } from '@/store/records';

export interface NotificationsReaderProps {
  /** exactly these */
  notificationIds?: readonly Id[];
  /** what is about this record or chat */
  associationId?: Id;
  /** the same without what is said there */
  nonMessagesAssociationId?: Id;
  /** goes with `type` or `action` */
  projectId?: Id;
  type?: NotificationRecord['type'];
  action?: NotificationRecord['action'];
  /** a place within a doc */
  entityId?: string;
  /** the messages on screen */
  messageIds?: readonly Id[];
  enabled?: boolean;
}

/**
 * Stands beside what a screen shows, and marks the notifications about that as read while the user can see it. It
 * takes the first way of choosing them that it is given.
 */
export function NotificationsReader({ enabled = true, ...props }: NotificationsReaderProps) {
  const isInSight = useIsInSight();
  if (!enabled || !isInSight) return null;
  const { notificationIds, associationId, nonMessagesAssociationId, projectId, type, action } = props;
  if (notificationIds) return <NotificationIdsReader notificationIds={notificationIds} />;
  if (associationId) return <ReaderByAssociationId id={associationId} />;
  if (nonMessagesAssociationId) return <ReaderByNonMessageAssociationId id={nonMessagesAssociationId} />;
  if (projectId && type) return <ReaderByProjectIdAndType projectId={projectId} type={type} />;
  if (projectId && action) return <ReaderByProjectIdAndAction projectId={projectId} action={action} />;
  if (props.entityId) return <ReaderByEntityId id={props.entityId} />;
  if (props.messageIds) return <ReaderByMessagesIds ids={props.messageIds} />;
  return null;
}

// Also while there is nothing to read the ids reader stays: it remembers what failed.
const read = ({ data = NO_ITEMS }: { data?: readonly NotificationRecord[] }) => (
  <NotificationIdsReader notificationIds={data.map(({ id }) => id)} />
);

const ReaderByAssociationId = ({ id }: { id: Id }) => read(useUnreadNotificationsByAssociationId(id));

const ReaderByNonMessageAssociationId = ({ id }: { id: Id }) =>
  read(useUnreadNonMessageNotificationsByAssociationId(id));

type OfProject = { projectId: Id } & Pick<NotificationRecord, 'type' | 'action'>;

const ReaderByProjectIdAndType = ({ projectId, type }: Omit<OfProject, 'action'>) =>
  read(useUnreadProjectNotificationsByType(projectId, type));

const ReaderByProjectIdAndAction = ({ projectId, action }: Omit<OfProject, 'type'>) =>
  read(useUnreadProjectNotificationsByAction(projectId, action));

const ReaderByEntityId = ({ id }: { id: string }) => read(useUnreadNotificationsByEntityKey(id));

const ReaderByMessagesIds = ({ ids }: { ids: readonly Id[] }) =>
  read(useUnreadNotificationsByMessageIds(ids));

const FIRST_PAUSE_MS = 2000;
const LONGEST_PAUSE_MS = 5 * 60 * 1000;

function NotificationIdsReader({ notificationIds }: { notificationIds: readonly Id[] }) {
  const { isConnected, appState } = useContext(AppStateContext);
  const { mutate: markRead, isPending } = useReadNotificationsMutation();
  const failures = useRef(0);
  const [isWaiting, setWaiting] = useState(false);

  // What the service has been told may still come as unread for a while.
  const told = useRef(new Set<Id>());

  const send = useEffectEvent(() => {
    const ids = notificationIds.filter((id) => !told.current.has(id));
    if (!ids.length) return;
    ids.forEach((id) => told.current.add(id));
    push.dismiss(ids);
    markRead(ids, {
      onSuccess: () => {
        failures.current = 0;
      },
      onError: () => {
        ids.forEach((id) => told.current.delete(id));
        failures.current += 1;
        setWaiting(true);
      },
    });
  });

  const canSend = isConnected && appState === 'active' && !isPending && !isWaiting;
  const wanted = notificationIds.join();
  useEffect(() => {
    if (canSend && wanted) send();
  }, [canSend, wanted]);

  // After a failure they are unread again, and would go out at once.
  useEffect(() => {
    if (!isWaiting) return;
    const pauseMs = Math.min(FIRST_PAUSE_MS * 2 ** (failures.current - 1), LONGEST_PAUSE_MS);
    const timer = setTimeout(() => setWaiting(false), pauseMs);
    return () => clearTimeout(timer);
  }, [isWaiting]);

  return null;
}
