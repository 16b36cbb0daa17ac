import type { RepeatFormModel } from '@/domain/schedule';
import { store } from '@/store';
import { fillIn, keepDay, readTiming, writeTiming, type RuleTiming } from './timing';

const HOUR = 3600;
const NINE = 9 * HOUR;
const year = Array.from({ length: 12 }, (_, index) => index + 1);
const severalDays = { M: year, D: [1, 15], t: [NINE] };

const setDeviceOffset = (minutes: number) =>
  jest.spyOn(Date.prototype, 'getTimezoneOffset').mockReturnValue(minutes);

beforeEach(() => {
  setDeviceOffset(0);
  store.dispatch({
    type: 'CURRENT_USER_FETCH_SUCCEEDED',
    payload: { user: { id: 'me', tz_offset: '-120' } },
  });
});

const send = (rule: RuleTiming | undefined, change: Partial<RepeatFormModel> = {}) => {
  const opened = readTiming(rule);
  return writeTiming(rule, opened, fillIn({ ...opened, ...change }));
};

it.each<[string, RuleTiming | undefined, Partial<RepeatFormModel>, object | null]>([
  ['what nobody touched', { schedule: severalDays }, {}, severalDays],
  ['the days when only the time changes', { schedule: severalDays }, { time: 0 }, { ...severalDays, t: [0] }],
  ['new days', { schedule: severalDays }, { dayOfMonth: 2 }, { M: year, D: [2], t: [NINE] }],
  ['nothing for a cron rule that nobody touched', { cron: '0 9 1 */3 *' }, {}, null],
  ['a schedule for a cron rule', { cron: '0 9 1 */3 *' }, { time: 0 }, { M: [1, 4, 7, 10], D: [1], t: [0] }],
  [
    'a new schedule for one of another kind',
    { schedule: null },
    { every: 366 },
    { dy: [1], d: [2], t: [NINE] },
  ],
  [
    "a new rule's time by the clock of the user's record",
    undefined,
    { every: 366 },
    { dy: [1], d: [2], t: [11 * HOUR] },
  ],
])('sends %s', (_case, rule, change, schedule) => {
  expect(send(rule, change)).toEqual(schedule);
});

it("shows a rule's time by this device's clock, and sends it by the rule's", () => {
  setDeviceOffset(-60);
  const rule = { schedule: { d: [6], t: [NINE] }, tz_offset: '-120' as unknown as number };
  expect(readTiming(rule).time).toBe(8 * HOUR);
  expect(send(rule, { time: HOUR })).toEqual({ d: [6], t: [2 * HOUR] });
  // Without a zone of its own a rule is in UTC.
  expect(readTiming({ schedule: { d: [6], t: [0] } }).time).toBe(HOUR);
});

it("tells a time by the rule's clock when here it is another day", () => {
  setDeviceOffset(420);
  const monday = { schedule: { d: [2], t: [NINE] }, tz_offset: -330 };
  expect(readTiming(monday)).toMatchObject({ dayOfWeek: [2], time: NINE, showTimezone: true });
  expect(send(monday, { time: 10 * HOUR })).toEqual({ d: [2], t: [10 * HOUR] });
  expect(send(monday, { dayOfWeek: [3] })).toMatchObject({ d: [3], t: [NINE] });

  // An evening here is the next morning there.
  const evening = { schedule: { d: [2], t: [20 * HOUR] }, tz_offset: -330 };
  const opened = readTiming(evening);
  expect(opened).toMatchObject({ time: 7.5 * HOUR });
  const changed = keepDay(evening, { ...opened, time: 20 * HOUR });
  expect(changed).toMatchObject({ dayOfWeek: [2], time: 8.5 * HOUR, showTimezone: true });
  expect(writeTiming(evening, opened, changed)).toEqual({ d: [2], t: [8.5 * HOUR] });
});

it.each([
  ['0 9 1 */3 *', 0, { type: 'month', every: 3, startingOn: 1, dayOfMonth: 1 }],
  ['0 9 4 5 *', 0, { type: 'year', every: 1, month: 5, dayOfMonth: 4 }],
  ['0 9 15 * *', 0, { type: 'month', every: 1, startingOn: 1, dayOfMonth: 15 }],
  ['0 9 * * 0', 1, { type: 'weekOfYear', every: 2, dayOfWeek: [1] }],
  ['0 9 * * 5', 0, { type: 'weekOfYear', every: 1, dayOfWeek: [6] }],
  ['0 9 * * 1,3', 0, { type: 'dayOfYear', every: 1, dayOfWeek: [2, 4] }],
  ['0 9 * * *', 0, { type: 'dayOfYear', every: 1, dayOfWeek: [1, 2, 3, 4, 5, 6, 7] }],
] as const)('opens the cron text "%s" with its own timing', (cron, bi_weekly, model) => {
  expect(readTiming({ cron, bi_weekly })).toEqual({ ...model, time: NINE });
});
