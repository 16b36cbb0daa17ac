import type { PageRequest } from '@/cache/queries';
import type { DateValue } from '@/core/dates';
import type { Id, TimeEntryRecord } from '@/store/records';
import { del, get, post, put, restCall } from './requests/call';
import { joinIds, optionalDate } from './requests/fields';

// None of these calls shows an alert.

export interface TimeEntriesQuery {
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

const QUIET = { quiet: true } as const;

/** The service names a new entry in either way. */
const readId = ({ id, timer_id }: { id?: Id; timer_id?: Id }): { id: Id } => ({ id: id || timer_id || '' });

type Fields = Partial<TimeEntryRecord>;

export const createTimeEntry = restCall(({ project, task, start, end, description }: Fields) =>
  post(
    'time',
    {
      project_id: project,
      task_id: task,
      start_date: optionalDate(start),
      end_date: optionalDate(end),
      description,
    },
    { ...QUIET, read: readId },
  ),
);

export const startTimeEntry = restCall(({ project, task, description }: Fields) =>
  post('time/start', { project_id: project, task_id: task, description }, { ...QUIET, read: readId }),
);

export const fetchTimeEntry = restCall((id: Id) => get<TimeEntryRecord>(`time/${id}`, undefined, QUIET));

export const stopTimeEntry = restCall(({ id }: Pick<TimeEntryRecord, 'id'>) =>
  post(`time/${id}/stop`, undefined, QUIET),
);

export const updateTimeEntry = restCall((id: Id, { start, end, task, description }: Fields) =>
  put(
    `time/${id}`,
    { start: optionalDate(start), end: optionalDate(end), task_id: task, description },
    QUIET,
  ),
);

export const removeTimeEntry = restCall((id: Id) => del(`time/${id}`, undefined, QUIET));

interface TrackedDurationQuery {
  projectId?: Id;
  taskId?: Id;
  userId?: Id;
  userIds?: readonly Id[];
  start?: DateValue;
  end?: DateValue;
}

/** Over all time, unless a start or an end is given. */
export const getTrackedDuration = restCall(
  ({ projectId, taskId, userId, userIds, start = 0, end = Date.now() }: TrackedDurationQuery) =>
    get(
      'time/duration',
      {
        project_id: projectId,
        task_id: taskId,
        user_id: userId,
        user_ids: joinIds(userIds),
        start: new Date(start).toISOString(),
        end: new Date(end).toISOString(),
      },
      QUIET,
    ),
);
