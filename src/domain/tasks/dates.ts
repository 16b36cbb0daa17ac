import { addDays, differenceInHours, endOfDay, startOfDay, subDays, subMinutes } from 'date-fns';
import type { TaskRecord } from '@/store/records';

/** In days: the length of a task that has only one of its two dates. */
export const DEFAULT_TASK_DURATION = 1;
/** In days. */
export const STORY_POINT_DURATION = 1;

export type DateValue = Date | number | string;

export interface TaskDates {
  startDate?: DateValue | null;
  dueDate?: DateValue | null;
  completedOn?: DateValue | null;
  storyPoints?: number | null;
  /** on: a task with one date lasts a whole day; off: it is as short as a calendar can show */
  addDefaultDuration?: boolean;
  /** a completed task ends when it was completed */
  basedOnCompletedDate?: boolean;
}

export interface DateRange {
  start?: DateValue | null;
  end?: DateValue | null;
}

const toDate = (value: DateValue | null | undefined) => (value ? new Date(value) : undefined);

const getEnd = ({ dueDate, completedOn, basedOnCompletedDate }: TaskDates) =>
  toDate((basedOnCompletedDate && completedOn) || dueDate);

/** Story points can be fractions; a part of a day takes the day. */
const toDays = (storyPoints: number) => Math.ceil(storyPoints * STORY_POINT_DURATION);

export function getTaskStart(dates: TaskDates): Date | undefined {
  const { storyPoints, addDefaultDuration = true } = dates;
  const start = toDate(dates.startDate);
  const end = getEnd(dates);
  if (!end || (start && start <= end)) return start;
  if (storyPoints) return subDays(end, toDays(storyPoints));
  return addDefaultDuration ? startOfDay(subDays(end, DEFAULT_TASK_DURATION)) : subMinutes(end, 15);
}

export function getTaskEnd(dates: TaskDates): Date | undefined {
  const { storyPoints, addDefaultDuration = true } = dates;
  const start = toDate(dates.startDate);
  const end = getEnd(dates);
  if (end || !start) return end;
  if (storyPoints) return endOfDay(addDays(start, toDays(storyPoints)));
  return addDefaultDuration ? endOfDay(addDays(start, DEFAULT_TASK_DURATION)) : addDays(start, 1);
}

/** In days, counted in whole hours. */
export function getTaskDuration({ startDate, dueDate, completedOn, storyPoints }: TaskDates): number {
  const dates = { startDate, dueDate, completedOn, storyPoints };
  const start = getTaskStart(dates);
  const end = getTaskEnd(dates);
  return start && end ? differenceInHours(end, start) / 24 : 0;
}

/** Whether the time lies in the range, both ends included. An open end takes all. */
export function isInRange(value: DateValue, { start, end }: DateRange): boolean {
  const time = new Date(value).getTime();
  return time >= (toDate(start)?.getTime() ?? -Infinity) && time <= (toDate(end)?.getTime() ?? Infinity);
}

/** Whether the task ends in the range; with `overlap`, whether any of its days lies there. */
export function testTaskDueDateFilter(
  range: DateRange | null | undefined,
  task: TaskRecord | null | undefined,
  overlap = false,
): boolean {
  if (!range || !task) return false;
  const dates = { startDate: task.start_date, dueDate: task.due_date };
  const start = getTaskStart(dates);
  const end = getTaskEnd(dates);
  if (!start || !end) return false;
  // The task overlaps when it neither ends before the range nor starts after it.
  return overlap
    ? isInRange(end, { start: range.start }) && isInRange(start, { end: range.end })
    : isInRange(end, range);
}
