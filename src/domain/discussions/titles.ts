import type { TFunction } from 'i18next';
import { getFirstName, removeDupes } from '@/core/utils';
import type { Id, TeamRecord, UserRecord } from '@/store/records';

type Person = Pick<UserRecord, 'name' | 'email' | 'removed'>;

/** The service no longer tells the name of somebody who has left the team. */
export const getUsername = (user: Person | null | undefined, full?: boolean): string =>
  (full ? user?.name : getFirstName(user?.name)) || user?.email || (user?.removed ? 'Removed User' : '');

/** The service lists only those who are in the team. What it no longer lists is nobody whose record is still to come. */
export const hasLeft = (team: Pick<TeamRecord, 'owner' | 'members'> | undefined, id: Id): boolean =>
  !!team?.members && team.owner !== id && !team.members.includes(id);

const KEYS = ['untitled', '', 'two_members', 'three_members'];

/** For a chat without a name, after those who are still in the team; `t` of the namespace "chat". */
export function getChatTitleFromMembers(members: readonly Person[], t: TFunction<'chat'>): string {
  const present = members.filter(({ removed }) => !removed);
  const people = present.length ? present : removeDupes(members, (member) => getUsername(member, true));
  if (people.length === 1) return getUsername(people[0], true);
  const [username0, username1, username2] = people.map((person) => getUsername(person));
  return t(`chatTitle.${KEYS[people.length] ?? 'more_members'}`, { username0, username1, username2 });
}
