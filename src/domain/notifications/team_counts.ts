import { get, restCall } from '@/api/requests/call';
import { type ListOptions, useFetchAllQuery } from '@/cache/queries';
import type { TeamNotificationsCountRecord } from '@/store/records';

export const QUERY_KEY = 'team-notifications-count';

type CountRecord = TeamNotificationsCountRecord;

export const schemifyFn = (fields: Partial<CountRecord>): CountRecord => ({ id: '', count: 0, ...fields });

export const fetchTeamsNotificationCount = restCall(() =>
  get('notifications/count', undefined, {
    read: (counts: CountRecord[]) => ({ items: counts, hasMore: false }),
  }),
);

/** How many unread notifications each of the user's teams has. */
export const useTeamsNotificationsCount = <Data = readonly CountRecord[]>(
  options?: ListOptions<CountRecord, Data>,
) => useFetchAllQuery([QUERY_KEY], () => fetchTeamsNotificationCount(), null, options);
