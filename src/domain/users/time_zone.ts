import { tzOffset } from '@date-fns/tz';
import type { UserRecord } from '@/store/records';

/**
 * The minutes from somebody's clock to UTC, as a device counts its own. The stored ones are those of the day on which
 * they came into their zone, whose clocks may have changed since.
 */
export function getZoneOffset({ tz_iana, tz_offset }: UserRecord, now: Date): number {
  const minutes = tz_iana ? tzOffset(tz_iana, now) : NaN;
  return Number.isNaN(minutes) ? Number(tz_offset) : -minutes;
}
