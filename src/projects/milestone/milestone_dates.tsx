import { useContext } from 'react';
import { formatDate } from '@/core/dates';
import { LocaleContext } from '@/core/locale';
import type { MilestoneRecord } from '@/store/records';

/** The days from which and until which it goes, as bare text. */
export function MilestoneDates({ start, end }: Pick<MilestoneRecord, 'start' | 'end'>) {
  const write = useContext(LocaleContext)?.formatDate ?? formatDate;
  if (!start && !end) return 'No dates';
  return `${start ? write(start, 'date') : 'No start'}\u00a0-\u00a0${end ? write(end, 'date') : 'no end'}`;
}
