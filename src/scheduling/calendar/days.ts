import { format } from 'date-fns';

// The calendar counts days from 1970 on, by the dates of this device: the next one is one more, whatever its clocks do.

const DAY_MS = 24 * 60 * 60 * 1000;

export const toDay = (time: Date | number): number => {
  const date = new Date(time);
  return Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / DAY_MS;
};

/** The midnight at which the day begins. */
export function getDayStart(day: number): Date {
  const date = new Date(day * DAY_MS);
  return new Date(date.getUTCFullYear(), date.getUTCMonth(), date.getUTCDate());
}

/** "2026-05-08", as the month calendar names its days. */
export const toDateText = (day: number) => format(getDayStart(day), 'yyyy-MM-dd');

/** The day of a date as it is written, whatever time and zone may follow. */
export const readDateText = (text: string) => Date.parse(text.slice(0, 10)) / DAY_MS;

/** 1970 began with a Thursday; weeks begin with Monday. */
export const getWeekStart = (day: number) => day - ((((day + 3) % 7) + 7) % 7);
