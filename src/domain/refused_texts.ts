import { countDepartures } from '@/store';
import type { Id } from '@/store/records';

/**
 * Keeps typed texts that the service refused, by their record: the next try goes on with them. Whoever signs in next
 * on this device finds none.
 */
export function keepRefusedTexts<Kept = string>(): () => Map<Id, Kept> {
  const texts = new Map<Id, Kept>();
  let departures = 0;
  return () => {
    if (departures !== countDepartures()) texts.clear();
    departures = countDepartures();
    return texts;
  };
}
