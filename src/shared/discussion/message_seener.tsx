import { useContext, useEffect, useMemo } from 'react';
import { AppStateContext } from '@/domain/app_state';
import { seeMessages } from '@/domain/messages/actions';
import { NotificationsReader } from '@/domain/notifications/notifications_reader';
import { useCurrentUserId } from '@/domain/users/hooks';
import { useIsInSight } from '@/navigation/shown_component';
import type { MessageRecord } from '@/store/records';

interface MessageSeenerProps {
  messages: readonly MessageRecord[];
  enabled?: boolean;
}

/** Tells the service which of the messages the user has now seen, and marks what it has notified of them as read. */
export function MessageSeener({ messages, enabled }: MessageSeenerProps) {
  const userId = useCurrentUserId();
  const { appState, isConnected } = useContext(AppStateContext);
  const canSee = useIsInSight() && enabled && appState === 'active' && isConnected;
  const messageIds = useMemo(() => messages.map(({ id }) => id), [messages]);
  useEffect(() => {
    if (!canSee || !userId) return;
    const unseen = messages.filter(
      ({ author, seen_by, is_deleted }) =>
        !is_deleted && author && author !== userId && !seen_by?.includes(userId),
    );
    if (unseen.length)
      seeMessages(
        unseen.map(({ id }) => id),
        userId,
      ).catch(() => undefined);
  }, [messages, canSee, userId]);
  return <NotificationsReader messageIds={messageIds} enabled={!!enabled} />;
}
