import {
  formatDate,
  getDateFormats,
  getDateFromDefaultTime,
  getEarliestDate,
  getFormattedDuration,
  getLatestDate,
  getServerDate,
  isIsoDate,
  normalizeDateForServer,
  parseFromTimeZone,
  setServerTime,
  toServerTime,
} from '@/core/dates';

it.each([
  [4999, 4999],
  [-4999, -4999],
  [5000, 0],
  [NaN, 0],
])('follows a service clock that is %s ms ahead by %s ms', (skew, offset) => {
  jest.useFakeTimers({ now: 1_700_000_000_000 });
  setServerTime(new Date(Date.now() + 1000));
  setServerTime(new Date(Date.now() + skew));
  expect(getServerDate().getTime() - Date.now()).toBe(offset);
  jest.useRealTimers();
});

it.each([20_000, -20_000, 300])('knows the time of a service that is %s ms ahead', (aheadMs) => {
  jest.useFakeTimers({ now: 1_700_000_000_000 });
  for (const journeyMs of [900, 20, 4000, 9000]) {
    jest.advanceTimersByTime(1230);
    const writtenMs = Date.now() + aheadMs - journeyMs;
    setServerTime(new Date(writtenMs - (writtenMs % 1000)), Date.now() - journeyMs);
  }
  const lateMs = toServerTime(0) - aheadMs;
  expect(lateMs).toBeGreaterThanOrEqual(-20);
  expect(lateMs).toBeLessThan(1000);
  jest.useRealTimers();
});

it.each([
  [null, null],
  [undefined, undefined],
  ['', undefined],
  [0, undefined],
  ['soon', undefined],
  [new Date(0), '1970-01-01T00:00:00.000Z'],
  ['2024-05-01', '2024-05-01T00:00:00.000Z'],
  ['2024-05-01T10:30:00+02:00', '2024-05-01T08:30:00.000Z'],
])('sends the date %s as %s', (value, sent) => expect(normalizeDateForServer(value)).toBe(sent));

const HOUR = 3_600_000;
it.each([
  [HOUR + 123_000, {}, '01:02:03'],
  [25 * HOUR + 61_000, {}, '25:01:01'],
  [25 * HOUR + 61_000, { showDays: true, showSeconds: false }, '1d 01:01'],
  [-61_000, {}, '-00:01:01'],
  [100 * HOUR, {}, '100:00:00'],
  [0, {}, '00:00:00'],
  [999, { onlyIfExists: true }, ''],
  [2 * HOUR, { hoursPadStart: 1 }, '2:00:00'],
])('writes %i ms with %j as "%s"', (ms, options, text) =>
  expect(getFormattedDuration(ms, options)).toBe(text),
);

it.each([
  ['2024-05-01T10:00:00Z', true],
  ['2024-05-01T10:00:00.123Z', true],
  ['2024-05-01T10:00:00.123456Z', false],
  ['2024-05-01T10:00:00+02:00', false],
  ['2024-15-01T10:00:00Z', false],
])('tells whether %s is a time-stamp', (text, is) => expect(isIsoDate(text)).toBe(is));

it('finds the first and the last day', () => {
  const dates = [new Date(2024, 4, 7, 18), new Date(2024, 4, 6, 9).getTime()];
  expect(getEarliestDate(dates)).toBe(new Date(2024, 4, 6).getTime());
  expect(getLatestDate(dates)).toBe(new Date(2024, 4, 7).getTime());
});

it('puts a time of day on a day', () => {
  const day = new Date(2024, 4, 7, 15, 30);
  expect(getDateFromDefaultTime(day, 17 * 3600)).toEqual(new Date(2024, 4, 7, 17));
  expect(getDateFromDefaultTime(day, 34 * 3600)).toEqual(new Date(2024, 4, 8, 10));
});

it('reads a wall clock of another zone', () => {
  const read = (text: string, zone: string) => parseFromTimeZone(text, zone).toISOString();
  expect(read('2024-07-01T09:00:00', 'America/New_York')).toBe('2024-07-01T13:00:00.000Z');
  expect(read('2024-01-01T09:00:00.0000000', 'America/New_York')).toBe('2024-01-01T14:00:00.000Z');
  expect(read('2024-07-01T09:00:00Z', 'Pacific Standard Time')).toBe('2024-07-01T09:00:00.000Z');
});

it('writes dates by the user’s patterns, and nothing for what is no date', () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation(() => {});
  const date = new Date(2024, 4, 7, 15, 5);
  const write = (pattern: string) => formatDate(date, pattern);
  expect(write(getDateFormats('12h')['mm/dd/yyyy'].fullDateTime)).toBe('May 7, 2024 at 3:05PM');
  expect(write(getDateFormats('24h')['dd/mm/yyyy'].dateTimeShort)).toBe('7 May, 15:05');
  expect(write(getDateFormats('24h')['yyyy/mm/dd'].fullDate)).toBe('2024, May 7');
  expect(formatDate('soon', 'd')).toBe('');
  expect(warn).toHaveBeenCalledTimes(1);
});
