import type { UserRecord } from '@/store/records';
import { getZoneOffset } from './time_zone';

it.each<[string, Partial<UserRecord>, number]>([
  ['came in winter', { tz_iana: 'Europe/Berlin', tz_offset: -60 }, -120],
  ['came in summer', { tz_iana: 'America/Los_Angeles', tz_offset: 420 }, 420],
  ['has a zone that this device does not know', { tz_iana: 'Moon/Tranquility', tz_offset: 300 }, 300],
  ['has no named zone', { tz_offset: -330 }, -330],
])('knows the summer time of somebody who %s', (_case, user, minutes) => {
  expect(getZoneOffset({ id: 'u1', ...user }, new Date('2026-07-01T12:00:00Z'))).toBe(minutes);
});
