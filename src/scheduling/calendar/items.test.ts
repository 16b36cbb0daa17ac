import type { CalendarEventRecord, TaskRecord } from '@/store/records';
import { getDayStart, getWeekStart, toDateText, toDay } from './days';
import { type CalendarItem, getBusyDays, getPieces, toEventItem, toTaskItem } from './items';
import { getPressedTime, layOut } from './layout';

const at = (date: string) => new Date(date).getTime();
const day = (date: string) => toDay(at(`${date}T12:00`));
const hours = (item: { start: number; end: number } | null) =>
  item && [item.start, item.end].map((time) => new Date(time).toString().slice(4, 21));

const event = (fields: object) => toEventItem({ id: 'e', ...fields } as CalendarEventRecord, 0);
const time = (dateTime: string, timeZone?: string) => ({ dateTime, timeZone });

it.each<[string, object, string[] | null]>([
  [
    'a time with an offset, whatever its zone',
    { start: time('2026-05-03T10:00:00Z', 'Asia/Tokyo'), end: time('2026-05-03T11:00:00Z', 'Asia/Tokyo') },
    [new Date(at('2026-05-03T10:00Z')), new Date(at('2026-05-03T11:00Z'))].map((one) =>
      one.toString().slice(4, 21),
    ),
  ],
  [
    'a time of a named zone',
    { start: time('2026-05-03T10:00:00', 'Asia/Tokyo'), end: time('2026-05-03T11:00:00', 'Asia/Tokyo') },
    [new Date(at('2026-05-03T01:00Z')), new Date(at('2026-05-03T02:00Z'))].map((one) =>
      one.toString().slice(4, 21),
    ),
  ],
  [
    'a whole day, which ends before its last date',
    { start: { date: '2026-05-03' }, end: { date: '2026-05-04' } },
    ['May 03 2026 00:00', 'May 03 2026 23:59'],
  ],
  [
    'a whole day whose end is its start',
    { start: { date: '2026-05-03' }, end: { date: '2026-05-03' } },
    ['May 03 2026 00:00', 'May 03 2026 23:59'],
  ],
  [
    'whole days that are given as midnights of another zone',
    {
      isAllDay: true,
      start: time('2026-05-03T00:00:00.0000000', 'UTC'),
      end: time('2026-05-05T00:00:00.0000000', 'UTC'),
    },
    ['May 03 2026 00:00', 'May 04 2026 23:59'],
  ],
  ['nothing for a removed event', { removed: true }, null],
  ['nothing for a time that is none', { start: time('soon'), end: time('later') }, null],
])('reads %s', (_case, fields, times) => {
  expect(hours(event(fields))).toEqual(times);
});

const task = (fields: object) => toTaskItem({ id: 't', name: 'Bake', ...fields } as TaskRecord, 0);
const iso = (date: string) => new Date(date).toISOString();

it.each<[string, object, string[] | null]>([
  ['due in the afternoon', { due_date: iso('2026-05-08T17:00') }, ['May 08 2026 16:45', 'May 08 2026 17:00']],
  ['due at midnight', { due_date: iso('2026-05-08T00:00') }, ['May 08 2026 00:00', 'May 08 2026 00:15']],
  [
    'of two days',
    { start_date: iso('2026-05-05T09:00'), due_date: iso('2026-05-07T18:00') },
    ['May 05 2026 09:00', 'May 07 2026 18:00'],
  ],
  [
    'with story points',
    { due_date: iso('2026-05-08T17:00'), story_points: 2 },
    ['May 06 2026 17:00', 'May 08 2026 17:00'],
  ],
  ['without a date', {}, null],
])('places a task %s', (_case, fields, times) => {
  expect(hours(task(fields))).toEqual(times);
});

const item = (start: string, end: string): CalendarItem => ({
  id: start,
  title: '',
  type: 'task',
  allDay: false,
  start: at(start),
  end: at(end),
});

it('splits an item into the days that it touches', () => {
  const night = item('2026-05-03T22:00', '2026-05-04T02:00');
  const piecesOf = (date: string) => getPieces([night], day(date)).map(hours);
  expect(piecesOf('2026-05-03')).toEqual([['May 03 2026 22:00', 'May 03 2026 23:59']]);
  expect(piecesOf('2026-05-04')).toEqual([['May 04 2026 00:00', 'May 04 2026 02:00']]);
  expect(piecesOf('2026-05-05')).toEqual([]);

  const spring = item('2026-04-10T09:00', '2026-06-02T00:00');
  expect(getPieces([spring], day('2026-05-15'))[0]!.fillsDay).toBe(true);
  const busy = getBusyDays([night, spring], day('2026-06-01'), day('2026-06-30'));
  expect(busy.map(toDateText)).toEqual(['2026-06-01']);
  expect(getBusyDays([night], day('2026-05-01'), day('2026-05-31')).map(toDateText)).toEqual([
    '2026-05-03',
    '2026-05-04',
  ]);
});

it('counts days by the calendar, in weeks from Monday', () => {
  expect(toDateText(getWeekStart(day('2026-05-03')))).toBe('2026-04-27');
  expect(getDayStart(day('2026-05-03'))).toEqual(new Date(2026, 4, 3));
});

const lay = (...times: string[]) =>
  layOut(
    getPieces(
      times.map((start) => ({ ...item(`2026-05-03T${start}`, `2026-05-03T${start}:59`) })),
      day('2026-05-03'),
    ),
  );

it('stands pieces side by side that would cover each other, and gathers a crowd', () => {
  // A short piece is drawn higher than it lasts.
  const blocks = lay('09:00', '09:30', '11:00');
  expect(blocks.map(({ column, columns }) => [column, columns])).toEqual([
    [0, 2],
    [1, 2],
    [0, 1],
  ]);
  const crowd = lay('17:00', '17:00', '17:00', '17:00', '17:00');
  expect(crowd.map(({ pieces, column }) => [pieces.length, column])).toEqual([
    [1, 0],
    [1, 1],
    [3, 2],
  ]);
});

it('counts a long press in half hours', () => {
  const start = new Date(2026, 4, 8);
  expect(getPressedTime(start, 14.9 * 64)).toEqual(new Date(2026, 4, 8, 14, 30));
  expect(getPressedTime(start, 99 * 64)).toEqual(new Date(2026, 4, 8, 23, 30));
});
