import { useMemo } from 'react';
import { get, restCall } from '@/api/call';
import { joinIds, optionalDate } from '@/api/fields';
import { type ListOptions, type PageRequest, useFetchAllQuery } from '@/cache/queries';
import type { Id, TimeEntryRecord } from '@/store/records';

export const QUERY_KEY = 'time-tracking';

type TimeEntries = readonly TimeEntryRecord[];

export const schemifyFn = (fields: Partial<TimeEntryRecord>): TimeEntryRecord => ({
  id: '',
  created_at: new Date().toISOString(),
  created_by: '',
  task: '',
  project: '',
  user: '',
  start: new Date().toISOString(),
  description: '',
  active: false,
  manual: false,
  ...fields,
});

/** The fields that stop an entry. */
export const getStopTimeEntryProps = () => ({ end: new Date().toISOString(), active: false });

export const isRunningForUser = ({ removed, end, user }: TimeEntryRecord, userId?: Id | null): boolean =>
  !removed && !end && user === userId;

interface TimeEntriesQuery {
  project_id?: Id;
  project_ids?: readonly Id[];
  task_id?: Id;
  user_id?: Id;
  type?: 'running' | 'all';
  start_date?: Date | string;
  end_date?: Date | string;
  include_subtasks?: boolean;
}

export const fetchTimeEntries = restCall(
  (
    { project_ids, start_date, end_date, type = 'all', ...query }: TimeEntriesQuery,
    { offset, limit }: PageRequest,
  ) =>
    get(
      'time',
      {
        ...query,
        project_ids: joinIds(project_ids),
        start_date: optionalDate(start_date),
        end_date: optionalDate(end_date),
        type,
        limit,
        offset,
      },
      {
        requires: 'records',
        quiet: true,
        read: ({ records, ...others }): { items: TimeEntryRecord[]; hasMore?: boolean } => ({
          items: records,
          ...others,
        }),
      },
    ),
);

const byLatestStart = (a: TimeEntryRecord, b: TimeEntryRecord) => Date.parse(b.start) - Date.parse(a.start);

/** The user's running timers, the latest first. */
export function useRunningTimeEntries(userId?: Id | null, options?: ListOptions<TimeEntryRecord>) {
  const select = useMemo(
    () => (entries: TimeEntries) =>
      entries.filter((entry) => isRunningForUser(entry, userId)).sort(byLatestStart),
    [userId],
  );
  const params: TimeEntriesQuery = { user_id: userId ?? undefined, type: 'running' };
  return useFetchAllQuery([QUERY_KEY, params], fetchTimeEntries, params, {
    enabled: !!userId,
    select,
    ...options,
  });
}
