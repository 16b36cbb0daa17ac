import { addMinutes, endOfDay } from 'date-fns';
import { weakMapMemoize } from 'reselect';
import { parseFromTimeZone } from '@/core/dates';
import { getTaskEnd, getTaskStart } from '@/domain/tasks/dates';
import type { CalendarEventRecord, CalendarTime, TaskRecord } from '@/store/records';
import { getDayStart, readDateText, toDay } from './days';

/** What the calendar shows: a task, or an event of an outside calendar. */
export interface CalendarItem {
  id: string;
  title: string;
  allDay: boolean;
  /** milliseconds */
  start: number;
  end: number;
  type: 'task' | 'google' | 'microsoft';
}

const isTime = (hours: number, minutes: number, date: Date) =>
  date.getHours() === hours && date.getMinutes() === minutes;

// Each record is read once in a time zone, which says where its days begin: of thousands of events one may change.

export const toEventItem = weakMapMemoize(
  (event: CalendarEventRecord, _zone: number): CalendarItem | null => {
    const { id, name = '', provider = 'google', start, end, isAllDay } = event;
    const [from, to] = [start, end].map((time) => time?.dateTime ?? time?.date);
    if (!from || !to) return null;
    const item = { id, title: name, type: provider };
    if (!isAllDay && start.dateTime) {
      const times = { start: readTime(start), end: readTime(end) };
      return Number.isNaN(times.start + times.end) ? null : { ...item, ...times, allDay: false };
    }
    // Whole days are those that are written, wherever the user is. The last one ends with the midnight of `to`.
    const first = readDateText(from);
    const last = Math.max(first, readDateText(to) - 1);
    if (Number.isNaN(last)) return null;
    return { ...item, start: +getDayStart(first), end: endOfDay(getDayStart(last)).getTime(), allDay: true };
  },
);

const HAS_OFFSET = /(Z|[+-]\d\d:?\d\d)$/;

function readTime({ dateTime, date, timeZone }: CalendarTime): number {
  const text = dateTime ?? date ?? '';
  // To look up a zone takes long, and most texts say their offset.
  const isPlain = !timeZone || HAS_OFFSET.test(text);
  return (isPlain ? new Date(text) : parseFromTimeZone(text, timeZone)).getTime();
}

export const toTaskItem = weakMapMemoize((task: TaskRecord, _zone: number): CalendarItem | null => {
  const { id, name, start_date, due_date, story_points } = task;
  const due = due_date ? new Date(due_date) : undefined;
  const dates = {
    startDate: start_date,
    // What is due at midnight belongs to the day that begins then.
    dueDate: due && !start_date && isTime(0, 0, due) ? addMinutes(due, 15) : due,
    storyPoints: story_points,
    addDefaultDuration: false,
  };
  const [start, end] = [getTaskStart(dates), getTaskEnd(dates)];
  if (!start || !end) return null;
  return {
    id,
    title: name ?? '',
    type: 'task',
    start: start.getTime(),
    end: end.getTime(),
    allDay: isTime(23, 59, end),
  };
});

const isShown = (item: CalendarItem | null): item is CalendarItem => !!item && item.end > item.start;

/** Events first, then tasks. `zone`: the device's offset from UTC. */
export const getItems = weakMapMemoize(
  (
    events: readonly CalendarEventRecord[],
    tasks: readonly TaskRecord[],
    zone: number,
  ): readonly CalendarItem[] => [
    ...events.map((event) => toEventItem(event, zone)).filter(isShown),
    ...tasks.map((task) => toTaskItem(task, zone)).filter(isShown),
  ],
);

/** The part of an item that lies in one day. */
export interface DayPiece extends CalendarItem {
  /** it takes the whole day */
  fillsDay: boolean;
  /** its item lasts for a day or more */
  isLong: boolean;
}

const MINUTE_MS = 60_000;
/** Whole days end a minute before midnight. */
const LONG_MS = (24 * 60 - 1) * MINUTE_MS;

/** Only of the day that is asked for: some events last for years. */
export function getPieces(items: readonly CalendarItem[], day: number): DayPiece[] {
  const dayStart = getDayStart(day).getTime();
  const dayEnd = getDayStart(day + 1).getTime();
  const lastMinute = dayEnd - MINUTE_MS;
  return items.flatMap((item) => {
    if (item.start >= dayEnd || item.end <= dayStart) return [];
    const start = Math.max(item.start, dayStart);
    const end = item.end < dayEnd ? item.end : lastMinute;
    const fillsDay = start === dayStart && end >= lastMinute;
    return { ...item, start, end, fillsDay, isLong: fillsDay || item.end - item.start >= LONG_MS };
  });
}

/** The days from `first` to `last` that hold a piece. Each item costs the same, however long it lasts. */
export function getBusyDays(items: readonly CalendarItem[], first: number, last: number): number[] {
  const begin = getDayStart(first).getTime();
  const finish = getDayStart(last + 1).getTime();
  const changes = Array.from({ length: last - first + 2 }, () => 0);
  for (const { start, end } of items) {
    if (start >= finish || end <= begin) continue;
    changes[toDay(Math.max(start, begin)) - first]! += 1;
    // An item that ends at midnight leaves the day that begins then.
    changes[toDay(Math.min(end, finish) - 1) - first + 1]! -= 1;
  }
  let open = 0;
  return changes.flatMap((change, index) => ((open += change) > 0 ? first + index : []));
}
