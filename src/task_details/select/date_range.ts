import { addDays, eachDayOfInterval, endOfDay, format, isBefore, startOfDay } from 'date-fns';
import type { DateRange } from '@/navigation/layouts';

/** A period from the first moment of its first day to the last moment of its last. */
export interface RangeChoice extends DateRange {
  /** the next day that is tapped ends the period; otherwise it begins a new one */
  isOpen: boolean;
}

const DAYS_AHEAD = 4;

export const beginChoice = (value: DateRange | undefined, now: Date): RangeChoice => ({
  start: value?.start ?? startOfDay(now).getTime(),
  end: value?.end ?? endOfDay(addDays(now, DAYS_AHEAD)).getTime(),
  isOpen: true,
});

/** What a tap on a day makes of the choice. Days are compared, not their moments. */
export function chooseDay({ start, end, isOpen }: RangeChoice, day: Date): RangeChoice {
  const first = startOfDay(day).getTime();
  const last = endOfDay(day).getTime();
  if (isBefore(last, start)) return { start: first, end: endOfDay(start).getTime(), isOpen: false };
  if (isOpen) return { start, end: last, isOpen: false };
  return { start: first, end: Math.max(end, last), isOpen: true };
}

/** The days of the period, as a month view marks them. */
export function getMarks({ start, end }: DateRange, look: { color: string; textColor: string }) {
  const days = eachDayOfInterval({ start, end }).map((day) => format(day, 'yyyy-MM-dd'));
  return Object.fromEntries(
    days.map((day, index) => [
      day,
      { startingDay: index === 0, endingDay: index === days.length - 1, ...look },
    ]),
  );
}
