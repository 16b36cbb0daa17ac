import { useContext, useEffect } from 'react';
import { AppStateContext } from '@/domain/app_state';
import { seeMessages } from '@/domain/messages/actions';
import { useCurrentUserId } from '@/domain/users/hooks';
import type { MessageRecord } from '@/store/records';

interface MessageSeenerProps {
  messages: readonly MessageRecord[];
  enabled?: boolean;
}

/** Tells the service which of the messages the user has now seen. */
export function MessageSeener({ messages, enabled }: MessageSeenerProps) {
  const userId = useCurrentUserId();
  const { appState, isConnected } = useContext(AppStateContext);
  const canSee = !!enabled && appState === 'active' && isConnected;
  useEffect(() => {
    if (!canSee || !userId) return;
    const unseen = messages.filter(
      ({ author, seen_by }) => author && author !== userId && !seen_by?.includes(userId),
    );
    if (unseen.length)
      seeMessages(
        unseen.map(({ id }) => id),
        userId,
      ).catch(() => undefined);
  }, [messages, canSee, userId]);
  return null;
}
