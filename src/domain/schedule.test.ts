import { PREDEFINED_RECURSIONS } from '@/core/constants';
import { store } from '@/store';
import type { RecurrenceSchedule } from '@/store/records';
import {
  createSchedule,
  decodeCronString,
  getFriendlyDayName,
  parseSchedule,
  type RepeatFormModel,
} from './schedule';

const NINE = 9 * 3600;
const EVERY_DAY = [1, 2, 3, 4, 5, 6, 7];
const upTo = (last: number) => Array.from({ length: last }, (_, index) => index + 1);
const preset = (name: string) => PREDEFINED_RECURSIONS.find(({ id }) => id === name)!.schedule;

it.each<[string, Partial<RepeatFormModel>, RecurrenceSchedule]>([
  [
    'the 15th of every third month',
    { type: 'month', every: 3, startingOn: 2, dayOfMonth: 15 },
    { M: [2, 5, 8, 11], D: [15] },
  ],
  ['once a year', { type: 'month', every: 12, startingOn: 3 }, { M: [3] }],
  [
    'every week, in months of six weeks too',
    { type: 'weekOfMonth', dayOfWeek: [2] },
    { wm: upTo(6), d: [2] },
  ],
  ['every other week', { type: 'weekOfMonth', every: 2 }, { wm: [1, 3, 5] }],
  [
    'numbers that are text',
    { every: '3', startingOn: '2', dayOfMonth: '15' } as object,
    { M: [2, 5, 8, 11], D: [15] },
  ],
  ['a month that the steps hold already', { type: 'month', month: 3 }, { M: upTo(12) }],
])('writes %s', (_case, model, schedule) => {
  expect(createSchedule({ type: 'month', every: 1, time: NINE, ...model })).toEqual({
    ...schedule,
    t: [NINE],
  });
});

it.each<[string, RecurrenceSchedule | null, Partial<RepeatFormModel>]>([
  ['nothing', null, { type: 'dayOfYear', every: 1, dayOfWeek: [2] }],
  ['a time alone', { t: [NINE] }, { type: 'dayOfYear', every: 1, dayOfWeek: EVERY_DAY }],
  [
    'the last day of each quarter',
    preset('lastDayOfQuarter'),
    { type: 'month', every: 3, startingOn: 3, dayOfMonth: 0 },
  ],
  [
    'the last Friday of the month',
    preset('lastFridayOfMonth'),
    { type: 'month', every: 1, startingOn: 1, dayOfWeekCount: 0, dayOfWeek: [6] },
  ],
  ['every Monday', preset('everyMonday'), { type: 'weekOfMonth', every: 1, dayOfWeek: [2] }],
  [
    'numbers that are text',
    { M: ['1', '4'], D: ['1'] } as object,
    { type: 'month', every: 3, startingOn: 1, dayOfMonth: 1 },
  ],
  [
    'Monday in the third week',
    { M: upTo(12), wm: [3], d: [2] },
    { type: 'month', every: 1, startingOn: 1, weekOfMonth: 3, dayOfWeek: [2] },
  ],
  ['once a year', { M: [3], D: [1] }, { type: 'month', every: 12, startingOn: 3, dayOfMonth: 1 }],
  [
    'every second year',
    { Y: [1970, 1972], M: [5], D: [1] },
    { type: 'year', every: 2, month: 5, dayOfMonth: 1 },
  ],
])('reads %s', (_case, schedule, model) => {
  expect(parseSchedule(schedule, 0)).toEqual({ ...model, time: NINE });
});

it.each<[string, RecurrenceSchedule, number, number]>([
  ['to the last minute of the day', { t: [22 * 3600] }, 119, 24 * 3600 - 60],
  ['to midnight', { t: [2 * 3600] }, -120, 0],
  ['not past midnight', { t: [22 * 3600] }, 120, 22 * 3600],
  ['not to the day before', { t: [3600] }, -120, 3600],
  ['from hour and minute', { h: [14], m: [30] }, 0, 14.5 * 3600],
  ['not where none is set', { d: [2] }, 120, NINE],
])('moves the time of day to this device: %s', (_case, schedule, shift, time) => {
  expect(parseSchedule(schedule, shift).time).toBe(time);
});

it.each<[string, boolean, object]>([
  ['0 9 1 */3 *', false, { cronType: 'period', cronMonth: '*/3', cronDayOfMonth: '1' }],
  ['0 9 1 5 *', false, { cronType: 'year', cronMonth: '5' }],
  ['0 9 15 * *', false, { cronType: 'month', cronMonth: '', cronDayOfMonth: '15' }],
  ['0 9 * * 1', false, { cronType: 'week', cronDayOfWeek: ['1'] }],
  ['0 9 * * 1,3', false, { cronType: 'day', cronDayOfWeek: ['1', '3'] }],
  ['0 9 * * *', false, { cronType: 'day', cronDayOfWeek: [] }],
  ['0 9 * * 1', true, { cronType: 'period' }],
  ['30', false, { cronType: 'day', cronStartAt: '00:30' }],
  ['', false, { cronType: null, cronStartAt: '09:00', cronDayOfMonth: 1 }],
])('reads the cron text "%s" (fortnightly: %s)', (cronString, biWeekly, model) => {
  expect(decodeCronString({ cronString, biWeekly })).toMatchObject(model);
});

it.each([
  ['moved', '0 14 * * *', -330, 0, '08:30', false],
  ['as it stands, when that is another day here', '0 23 * * *', 0, -120, '23:00', true],
])(
  'shows the start of a cron rule %s',
  (_case, cronString, cronTZOffset, tz_offset, cronStartAt, showTimezone) => {
    store.dispatch({ type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user: { id: 'me', tz_offset } } });
    expect(decodeCronString({ cronString, cronTZOffset })).toMatchObject({ cronStartAt, showTimezone });
  },
);

it('names weekdays', () => {
  expect([getFriendlyDayName(3), getFriendlyDayName('3', true), getFriendlyDayName(7)]).toEqual([
    'Wednesday',
    'W',
    undefined,
  ]);
});
