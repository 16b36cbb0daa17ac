import { getEarliestDate, getLatestDate } from '@/core/dates';
import type { TaskRecord } from '@/store/records';

const getDays = (tasks: readonly TaskRecord[]) =>
  tasks.flatMap(({ start_date, due_date }) => start_date || due_date || []);

/** The start of the first day of several tasks; now when none has a date. */
export function getTasksStart(tasks: readonly TaskRecord[]): number {
  const days = getDays(tasks);
  return days.length ? getEarliestDate(days) : Date.now();
}

/** The start of the last of these days; a task counts by its first date. */
export function getTasksEnd(tasks: readonly TaskRecord[]): number {
  const days = getDays(tasks);
  return days.length ? getLatestDate(days) : Date.now();
}
