import type { MilestoneRecord } from '@/store/records';
import { DateTimeText } from '@/ui/date_time_text';

const day = (date: number | null | undefined, none: string) =>
  date ? (
    <DateTimeText format="date" style={inherited}>
      {date}
    </DateTimeText>
  ) : (
    none
  );

/** The days from which and until which it goes, to stand within a text. */
export function MilestoneDates({ start, end }: Pick<MilestoneRecord, 'start' | 'end'>) {
  if (!start && !end) return 'No dates';
  return (
    <>
      {day(start, 'No start')}
      {'\u00a0-\u00a0'}
      {day(end, 'no end')}
    </>
  );
}

// The text around it has the colour.
const inherited = { color: undefined };
