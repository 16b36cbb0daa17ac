import type { TimeEntryRecord } from '@/store/records';
import { getTimeEntryDuration, groupTimeEntries, isRunningForUser, schemifyFn } from './time_entries';

const HOUR = 3_600_000;
const at = (hour: number, second = 0) => new Date(2026, 4, 2, hour, 0, second).toISOString();
const entry = (fields: Partial<TimeEntryRecord>) => schemifyFn({ start: at(10), end: at(12), ...fields });

it.each([
  ['takes the whole entry', undefined, 2 * HOUR],
  ['takes what lies in the range', { start: at(11), end: at(13) }, HOUR],
  ['is negative outside of the range', { start: at(13), end: at(14) }, -HOUR],
])('a duration %s', (_case, range, duration) => {
  expect(getTimeEntryDuration(entry({}), range)).toBe(duration);
});

it.each([
  [90_400, 90_000],
  [90_500, 91_000],
])('rounds %i ms to whole seconds', (ms, duration) => {
  const end = new Date(Date.parse(at(10)) + ms).toISOString();
  expect(getTimeEntryDuration(entry({ end }))).toBe(duration);
});

it('groups by user, and by the days of this device', () => {
  const entries = ['a', 'b', 'a'].map((user) => entry({ user }));
  const groups = groupTimeEntries(entries, 'user');
  expect(groups.map(({ id, totalDuration }) => [id, totalDuration / HOUR])).toEqual([
    ['a', 4],
    ['b', 2],
  ]);
  const nights = [at(23), at(24)].map((start) => entry({ start, end: start }));
  expect(groupTimeEntries(nights, 'start')).toHaveLength(2);
});

it('tells the timers of a user that run', () => {
  const timer = entry({ user: 'a', end: undefined });
  const others = [
    { ...timer, removed: true },
    { ...timer, end: at(11) },
    { ...timer, user: 'b' },
  ];
  expect([timer, ...others].map((one) => isRunningForUser(one, 'a'))).toEqual([true, false, false, false]);
});
