import { toTime, type TimeValue } from '@/domain/sorting';
import type { DocMember, Id } from '@/store/records';

// A doc's members say who may edit it, and when each of them has edited and opened it.

type Members = readonly DocMember[] | null | undefined;
type MaybeId = Id | null | undefined;

const findMember = (members: Members, userId: MaybeId) => members?.find(({ id }) => id === userId);

export const getDocPermission = (members: Members, userId: MaybeId): DocMember['permission'] =>
  findMember(members, userId)?.permission ?? 'view';

/** Members whose entry names no permission may edit the text. */
export function getTextPermission(members: Members, userId: MaybeId): DocMember['permission'] {
  const member = findMember(members, userId);
  return member ? (member.permission ?? 'edit') : 'view';
}

/** Who changed the doc last, and when (0: not known): by default the given user, at its creation. */
export function getDocLastUpdate<User extends MaybeId>(
  members: Members,
  userId: User,
  createdAt?: TimeValue,
): { userId: User | Id; date: number } {
  let last: { userId: User | Id; date: number } = { userId, date: toTime(createdAt, 0) };
  for (const { id, last_edited } of members ?? []) {
    const date = toTime(last_edited, 0);
    if (date > last.date) last = { userId: id, date };
  }
  return last;
}

/** When the user last opened the doc, which goes by two names; null when that isn't known. */
export function getDocLastSeenByUser(members: Members, userId: MaybeId): number | null {
  const { last_seen, last_viewed } = findMember(members, userId) ?? {};
  return toTime(last_seen ?? last_viewed, 0) || null;
}
