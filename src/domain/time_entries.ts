import { startOfDay } from 'date-fns';
import { useMemo } from 'react';
import * as api from '@/api/time_entries';
import { useCreateMutation, useRemoveMutation, useUpdateMutation } from '@/cache/mutations';
import { type ListOptions, useFetchAllQuery } from '@/cache/queries';
import { type DateValue, getServerNow } from '@/core/dates';
import { useCurrentUserId } from '@/domain/users/hooks';
import type { Id, TimeEntryRecord } from '@/store/records';

// A time entry says that a user worked on a task; one without an end is a running timer.

export const QUERY_KEY = 'time-tracking';

type TimeEntries = readonly TimeEntryRecord[];

// The service starts and ends timers by its own clock, and the device's may be wrong.
const getNow = () => new Date(getServerNow()).toISOString();

export const schemifyFn = (fields: Partial<TimeEntryRecord>): TimeEntryRecord => ({
  id: '',
  created_at: getNow(),
  created_by: '',
  task: '',
  project: '',
  user: '',
  start: getNow(),
  description: '',
  active: false,
  manual: false,
  ...fields,
});

/** The fields that stop an entry. */
export const getStopTimeEntryProps = () => ({ end: getNow(), active: false });

export const isRunningForUser = ({ removed, end, user }: TimeEntryRecord, userId?: Id | null): boolean =>
  !removed && !end && user === userId;

/** Both ends belong to it. */
export interface TimeRange {
  start: DateValue;
  end: DateValue;
}

const toMs = (date: DateValue) => new Date(date).getTime();

/** The time that an entry takes, or with a range the time within it; less than nothing when it lies outside. */
export function getTimeEntryDuration({ start, end }: TimeEntryRecord, range?: TimeRange): number {
  const from = Math.max(toMs(start), range ? toMs(range.start) : -Infinity);
  const to = Math.min(end ? toMs(end) : getServerNow(), range ? toMs(range.end) : Infinity);
  return Math.round((to - from) / 1000) * 1000;
}

export const getTimeEntriesDuration = (entries: TimeEntries, range?: TimeRange): number =>
  entries.reduce((sum, entry) => sum + getTimeEntryDuration(entry, range), 0);

export interface TimeEntryGroup {
  id: string;
  items: TimeEntryRecord[];
  totalDuration: number;
}

/** Groups by a field, in the order of their first entries; by "start" they are the days of this device. */
export function groupTimeEntries(entries: TimeEntries, field: keyof TimeEntryRecord): TimeEntryGroup[] {
  const groups = new Map<string, TimeEntryGroup>();
  for (const entry of entries) {
    const id = field === 'start' ? startOfDay(entry.start).toISOString() : String(entry[field] || '');
    const group = groups.get(id) ?? { id, items: [], totalDuration: 0 };
    group.items.push(entry);
    group.totalDuration += getTimeEntryDuration(entry);
    groups.set(id, group);
  }
  return [...groups.values()];
}

type Fields = Partial<TimeEntryRecord>;
type Options = ListOptions<TimeEntryRecord>;

/** All entries that the service gives for the parameters; `data` is what `select` takes from the whole list. */
export const useTimeTrackingEntriesQuery = <Data = TimeEntries>(
  params: api.TimeEntriesQuery,
  options?: ListOptions<TimeEntryRecord, Data>,
) => useFetchAllQuery([QUERY_KEY, params], api.fetchTimeEntries, params, options);

/** A running entry counts only when it began within the range. */
function isWithin({ start, end }: TimeEntryRecord, from: number | undefined, to: number | undefined) {
  if (from === undefined || to === undefined) return true;
  return toMs(end ?? start) >= from && toMs(start) <= to;
}

/** The wanted entries of a query, the latest first. `isWanted` must stay the same function. */
function useEntries(
  params: api.TimeEntriesQuery,
  isWanted: (entry: TimeEntryRecord) => boolean,
  range?: TimeRange,
  options?: Options,
) {
  const from = range && toMs(range.start);
  const to = range && toMs(range.end);
  const select = useMemo(
    () => (entries: TimeEntries) =>
      entries
        .filter((entry) => !entry.removed && isWanted(entry) && isWithin(entry, from, to))
        .map((entry) => ({ entry, start: toMs(entry.start) }))
        .sort((a, b) => b.start - a.start)
        .map(({ entry }) => entry),
    [isWanted, from, to],
  );
  const dates = range && { start_date: new Date(range.start), end_date: new Date(range.end) };
  return useTimeTrackingEntriesQuery({ ...params, ...dates }, { select, ...options });
}

export function useTimeTrackingEntriesByProjects(
  projectIds: readonly Id[],
  range: TimeRange,
  options?: Options,
) {
  const isWanted = useMemo(() => {
    const ids = new Set(projectIds);
    return ({ project }: TimeEntryRecord) => !!project && ids.has(project);
  }, [projectIds]);
  return useEntries({ project_ids: projectIds }, isWanted, range, options);
}

export function useTimeTrackingEntriesByTask(
  taskId: Id | undefined,
  subtaskIds?: readonly Id[],
  range?: TimeRange,
  options?: Options,
) {
  const isWanted = useMemo(
    () =>
      ({ task }: TimeEntryRecord) =>
        task === taskId || !!subtaskIds?.includes(task),
    [taskId, subtaskIds],
  );
  return useEntries({ task_id: taskId, include_subtasks: true }, isWanted, range, options);
}

export function useTimeTrackingEntriesByProject(projectId: Id, range?: TimeRange, options?: Options) {
  const isWanted = useMemo(
    () =>
      ({ project }: TimeEntryRecord) =>
        project === projectId,
    [projectId],
  );
  return useEntries({ project_id: projectId }, isWanted, range, options);
}

export function useTimeTrackingEntriesByUser(userId: Id, range?: TimeRange, options?: Options) {
  const isWanted = useMemo(
    () =>
      ({ user }: TimeEntryRecord) =>
        user === userId,
    [userId],
  );
  return useEntries({ user_id: userId }, isWanted, range, options);
}

/** The user's running timers, the latest first. */
export function useRunningTimeEntries(userId?: Id | null, options?: Options) {
  const isWanted = useMemo(() => (entry: TimeEntryRecord) => isRunningForUser(entry, userId), [userId]);
  const params = { user_id: userId ?? undefined, type: 'running' } as const;
  return useEntries(params, isWanted, undefined, { enabled: !!userId, ...options });
}

const KEY = [QUERY_KEY] as const;

export const useCreateTimeEntryMutation = () =>
  useCreateMutation<TimeEntryRecord, Fields>(KEY, api.createTimeEntry, schemifyFn);

/** The service ends the user's former timer, and so does the list once the new one is confirmed. */
export function useStartTimeEntryMutation() {
  const userId = useCurrentUserId();
  const findRunning = useMemo(
    () => (entries: TimeEntries) => entries.find((entry) => isRunningForUser(entry, userId))?.id,
    [userId],
  );
  const { data: formerId } = useTimeTrackingEntriesQuery(
    { user_id: userId ?? undefined, type: 'running' },
    { enabled: !!userId, select: findRunning },
  );
  const endFormer = (entries: TimeEntries) =>
    entries.map((entry) => (entry.id === formerId ? { ...entry, ...getStopTimeEntryProps() } : entry));
  return useCreateMutation<TimeEntryRecord, Fields>(KEY, api.startTimeEntry, schemifyFn, {
    settledModifier: endFormer,
  });
}

/** One that has been stopped elsewhere stays so, though the service refuses to stop it again. */
export const useStopTimeEntryMutation = () =>
  useUpdateMutation<TimeEntryRecord, unknown>(KEY, api.stopTimeEntry, {
    revertOnFailFn: (error) => error?.response?.message !== 'Timer already stopped',
  });

export const useUpdateTimeEntryMutation = () =>
  useUpdateMutation<TimeEntryRecord, unknown>(KEY, ({ id, ...changes }) => api.updateTimeEntry(id, changes));

export const useRemoveTimeEntryMutation = () =>
  useRemoveMutation<TimeEntryRecord, unknown>(KEY, api.removeTimeEntry);
