import { useMemo } from 'react';
import { NO_ITEMS } from '@/domain/list_selector';
import { useResolvedUsers, useUsersOnlineStatus } from '@/domain/users/hooks';
import { useActiveUserStatuses } from '@/domain/users/statuses';
import type { Id, MessageRecord } from '@/store/records';

export interface Presence {
  online: boolean;
  /** of the person's status */
  emoji?: string;
}

/** Whether the writers are there, and how they are: one look for a whole list. */
export function usePresence(messages: readonly MessageRecord[]): ReadonlyMap<Id, Presence> {
  // As text, so that a further message of somebody changes nothing.
  const authors = useMemo(
    () => [...new Set(messages.map(({ author }) => author))].filter(Boolean).sort().join(' '),
    [messages],
  );
  const ids = useMemo(() => (authors ? authors.split(' ') : NO_ITEMS), [authors]);
  const online = useUsersOnlineStatus(ids);
  const users = useResolvedUsers(ids);
  const accountIds = useMemo(() => users.flatMap(({ user_id }) => user_id ?? []), [users]);
  const statuses = useActiveUserStatuses(accountIds);
  return useMemo(() => {
    const emojis = new Map(statuses.map(({ user_id, emoji }) => [user_id, emoji || 'balloon']));
    const accounts = new Map(users.map(({ id, user_id = '' }) => [id, user_id]));
    return new Map(
      online.map((one) => [one.id, { online: one.online, emoji: emojis.get(accounts.get(one.id) ?? '') }]),
    );
  }, [online, users, statuses]);
}
