import type { TFunction } from 'i18next';
import { getFirstName } from '@/core/utils';
import type { UserRecord } from '@/store/records';

type Person = Pick<UserRecord, 'name' | 'email'>;

export const getUsername = (user: Person | null | undefined, full?: boolean): string =>
  (full ? user?.name : getFirstName(user?.name)) || user?.email || '';

const KEYS = ['untitled', '', 'two_members', 'three_members'];

/** For a chat without a name; `t` of the namespace "chat". */
export function getChatTitleFromMembers(members: readonly Person[], t: TFunction<'chat'>): string {
  if (members.length === 1) return getUsername(members[0], true);
  const [username0, username1, username2] = members.map((member) => getUsername(member));
  return t(`chatTitle.${KEYS[members.length] ?? 'more_members'}`, { username0, username1, username2 });
}
