import { useMemo } from 'react';
import { useSelector } from 'react-redux';
import { NO_ITEMS } from '@/domain/list_selector';
import { type QueryLikeResult, toQueryLike } from '@/domain/query_like';
import { useCurrentTeam } from '@/domain/teams/hooks';
import {
  makeGetCurrentUser,
  makeGetGuestTeamUsers,
  makeGetNonGuestTeamUsers,
  makeGetResolvedNonGuestTeamUsers,
  makeGetResolvedTeamUsers,
  makeGetUser,
  makeGetUsers,
} from '@/domain/users/selectors';
import { useActiveUserStatus, useActiveUserStatuses } from '@/domain/users/statuses';
import type { Id, UserRecord, UserStatusRecord } from '@/store/records';
import type { RootState } from '@/store/root_reducer';

type MaybeId = Id | null | undefined;

const getCurrentUser = makeGetCurrentUser();
const getUser = makeGetUser();
const getUsers = makeGetUsers();
const getTeamUsers = makeGetResolvedTeamUsers();
const getNonGuestTeamUsers = makeGetResolvedNonGuestTeamUsers();
const getNonGuestIds = makeGetNonGuestTeamUsers();
const getGuestIds = makeGetGuestTeamUsers();

export const useCurrentUserId = (): Id | null => useSelector(({ users }: RootState) => users.currentUserId);

export const useCurrentUser = (): UserRecord | null =>
  useSelector(({ users }: RootState) => getCurrentUser(users));

export const useCurrentUserRole = (): UserRecord['role'] =>
  useSelector(({ users }: RootState) => getCurrentUser(users)?.role);

/** By the id of the member or of the account. */
export const useUser = (id: MaybeId): UserRecord | null =>
  useSelector(({ users }: RootState) => getUser(users.items, id) ?? null);

/** By ids of members or accounts, in the order of the store. */
export const useResolvedUsers = (ids: readonly Id[]): readonly UserRecord[] =>
  useSelector(({ users }: RootState) => getUsers(users.items, ids));

/** The people of the team, the current user first and then by name; with ids only those among them. */
export function useUsers(ids?: readonly Id[]): QueryLikeResult<UserRecord> {
  const team = useCurrentTeam();
  const users = useSelector((state: RootState) =>
    getTeamUsers(team, state.users.items, state.users.currentUserId),
  );
  const chosen = useMemo(() => (ids ? users.filter(({ id }) => ids.includes(id)) : users), [users, ids]);
  return toQueryLike(chosen);
}

/** The same without guests. */
export function useNonGuestUsers(): QueryLikeResult<UserRecord> {
  const team = useCurrentTeam();
  return toQueryLike(
    useSelector(({ users }: RootState) =>
      getNonGuestTeamUsers(team, users.items, NO_ITEMS, users.currentUserId),
    ),
  );
}

export function useNonClientTeamUsersCount(): number {
  const team = useCurrentTeam();
  return useSelector(({ users }: RootState) => getNonGuestIds(team, users.items).length);
}

export function useClientTeamUsersCount(): number {
  const team = useCurrentTeam();
  return useSelector(({ users }: RootState) => getGuestIds(team, users.items).length);
}

/** A status can say that its user is away; else this very app shows that the current user is there. */
const isOnline = (
  user: UserRecord | null | undefined,
  status: UserStatusRecord | null | undefined,
  currentUserId: Id | null,
): boolean => !!user && status?.online !== false && (user.id === currentUserId || !!user.online);

export function useUserIsOnline(userId: MaybeId): boolean {
  const user = useUser(userId);
  const status = useActiveUserStatus(user?.user_id ?? '');
  return isOnline(user, status, useCurrentUserId());
}

export function useUsersOnlineStatus(ids: readonly Id[]): readonly { id: Id; online: boolean }[] {
  const users = useResolvedUsers(ids);
  const accountIds = useMemo(() => users.flatMap(({ user_id }) => user_id ?? []), [users]);
  const statuses = useActiveUserStatuses(accountIds);
  const currentUserId = useCurrentUserId();
  return useMemo(
    () =>
      ids.map((id) => {
        const user = users.find((one) => one.id === id);
        const status = statuses.find(({ user_id }) => user_id === user?.user_id);
        return { id, online: isOnline(user, status, currentUserId) };
      }),
    [ids, users, statuses, currentUserId],
  );
}
