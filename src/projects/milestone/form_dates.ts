import { addDays, endOfDay, startOfDay } from 'date-fns';
import type { MilestoneTemplateContent } from '@/store/records';

/** In milliseconds; null: there is none. */
export interface MilestoneDates {
  start: number | null;
  end: number | null;
}

const getStart = (date: Date | number) => startOfDay(date).getTime();
const getEnd = (date: Date | number) => endOfDay(date).getTime();

/** A new milestone takes three days, today among them. */
export const getFirstDates = (now: Date): MilestoneDates => ({
  start: getStart(now),
  end: getEnd(addDays(now, 2)),
});

/** A template counts its days from today. One date alone takes the other along when the end would come first. */
export function applyTemplateDates(
  dates: MilestoneDates,
  template: Pick<MilestoneTemplateContent, 'start' | 'end'>,
  now: Date,
): MilestoneDates {
  const start = Number.isInteger(template.start) ? getStart(addDays(now, template.start!)) : dates.start;
  const end = Number.isInteger(template.end) ? getEnd(addDays(now, template.end!)) : dates.end;
  if (start === null || end === null || start <= end) return { start, end };
  return start === dates.start ? { start: getStart(end), end } : { start, end: getEnd(start) };
}
