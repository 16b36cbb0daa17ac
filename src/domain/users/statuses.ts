import { useMemo } from 'react';
import { weakMapMemoize } from 'reselect';
import { del, get, post, put, restCall } from '@/api/requests/call';
import { getServerDate, normalizeDateForServer } from '@/core/dates';
import { toTime } from '@/domain/sorting';
import {
  type ListOptions,
  type Page,
  type PageRequest,
  useFetchAllQuery,
  useFetchSingleQuery,
} from '@/cache/queries';
import type { Id, UserStatusRecord } from '@/store/records';
import { useUpdatingMemo } from '@/core/utils/use_updating_memo';

export const QUERY_KEY = 'user-statuses';

type Statuses = readonly UserStatusRecord[];

export const schemifyFn = (fields: Partial<UserStatusRecord>): UserStatusRecord => ({
  id: '',
  created_at: new Date().toISOString(),
  created_by: '',
  name: '',
  emoji: 'balloon',
  online: true,
  start_date: new Date().toISOString(),
  user_id: '',
  ...fields,
});

type StatusFields = Partial<UserStatusRecord> & { mute_notifications?: boolean };

const toBody = ({ name, emoji, online, start_date, end_date, mute_notifications }: StatusFields) => ({
  name,
  emoji,
  online,
  start_date: normalizeDateForServer(start_date),
  end_date: normalizeDateForServer(end_date),
  mute_notifications,
});

export const fetchItems = restCall((_params: unknown, { offset, limit }: PageRequest) =>
  get<Page<UserStatusRecord>>('user-statuses', { offset, limit }),
);

export const fetchItem = restCall((id: Id) =>
  get<UserStatusRecord>(`user-statuses/${id}`, undefined, { requires: 'id' }),
);

export const createItem = restCall(({ save, ...fields }: StatusFields & { save?: boolean }) =>
  post('user-statuses', { ...toBody(fields), save }, { read: ({ resource }): UserStatusRecord => resource }),
);

export const updateItem = restCall((id: Id, fields: StatusFields) =>
  put(`user-statuses/${id}`, toBody(fields)),
);

export const removeItem = restCall((id: Id) => del(`user-statuses/${id}`));

const getSorted = weakMapMemoize((statuses: Statuses) =>
  statuses.filter(({ removed }) => !removed).sort((a, b) => (a.name ?? '').localeCompare(b.name ?? '')),
);

/** What members have set for now or for later, by name. */
export const useUserStatuses = (options?: ListOptions<UserStatusRecord>) =>
  useFetchAllQuery<UserStatusRecord, null>([QUERY_KEY], fetchItems, null, { select: getSorted, ...options });

/** Fetches a status that the list lacks. */
export function useUserStatus(id?: Id): UserStatusRecord | undefined {
  const { data } = useUserStatuses({ enabled: false });
  const status = data?.find((item) => item.id === id);
  useFetchSingleQuery([QUERY_KEY, id], fetchItem, id ?? '', { enabled: !!id && !status });
  return status;
}

const NO_STATUSES: Statuses = Object.freeze([]);

/** By the id of the account, which members keep in `user_id`. */
export function useUserStatusesByMasterUserId(userId?: Id): Statuses {
  const { data } = useUserStatuses();
  return useMemo(() => data?.filter(({ user_id }) => user_id === userId) ?? NO_STATUSES, [data, userId]);
}

export function useUserStatusesByMasterUserIds(userIds: readonly Id[]): Statuses {
  const { data } = useUserStatuses();
  return useMemo(
    () => data?.filter(({ user_id }) => userIds.includes(user_id)) ?? NO_STATUSES,
    [data, userIds],
  );
}

// A status set for "now" on another device must not wait for the clocks to agree.
const EARLY_MS = 10_000;

export function isUserStatusActive({ start_date, end_date }: UserStatusRecord): boolean {
  const now = getServerDate().getTime();
  return now >= toTime(start_date, -Infinity) - EARLY_MS && now <= toTime(end_date, Infinity);
}

/** The status that a member has at this moment, by the id of the account. */
export function useActiveUserStatus(userId?: Id): UserStatusRecord | null {
  const statuses = useUserStatusesByMasterUserId(userId);
  return useUpdatingMemo(() => statuses.find(isUserStatusActive) ?? null, [statuses]);
}

export function useActiveUserStatuses(userIds: readonly Id[]): Statuses {
  const statuses = useUserStatusesByMasterUserIds(userIds);
  // As text, so that time passing draws nothing again unless a status has begun or ended.
  const activeIds = useUpdatingMemo(() => getActiveIds(statuses), [statuses]);
  return useMemo(() => {
    const active = new Set(activeIds.split(' '));
    return activeIds ? statuses.filter(({ id }) => active.has(id)) : NO_STATUSES;
  }, [statuses, activeIds]);
}

const getActiveIds = (statuses: Statuses) =>
  statuses
    .filter(isUserStatusActive)
    .map(({ id }) => id)
    .join(' ');
