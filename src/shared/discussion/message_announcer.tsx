import { useEffect, useEffectEvent, useRef } from 'react';
import { AccessibilityInfo } from 'react-native';
import { useCurrentUserId, useUser } from '@/domain/users/hooks';
import type { MessageRecord } from '@/store/records';

/** Has screen readers on phones speak what others write while the user is there; browsers do it by `role="log"`. */
export function MessageAnnouncer({ newest }: { newest?: MessageRecord }) {
  const userId = useCurrentUserId();
  const name = useUser(newest?.author)?.name;
  const last = useRef<MessageRecord>(undefined);
  const tell = useEffectEvent(() => {
    const former = last.current;
    last.current = newest;
    if (!newest?.text || !former || newest.author === userId) return;
    // Where the newest message has been removed, an older one is the newest.
    if (new Date(newest.created_at ?? 0) > new Date(former.created_at ?? 0))
      AccessibilityInfo.announceForAccessibility([name, newest.text].filter(Boolean).join(': '));
  });
  useEffect(() => tell(), [newest?.id]);
  return null;
}
