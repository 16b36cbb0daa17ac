import { getCurrentUser } from '@/store/accessors';
import type { RecurrenceSchedule, RecursionRuleRecord } from '@/store/records';

// How a recurring rule is timed, in three forms: the schedule that the service keeps, the model that the editor
// changes, and the cron text of older rules, which is only read. When a rule falls due is worked out by the service.

/** The period that the step counts: "every 2 months". */
export type RepeatPeriod = 'dayOfYear' | 'dayOfMonth' | 'weekOfYear' | 'weekOfMonth' | 'month' | 'year';

export interface RepeatFormModel {
  type: RepeatPeriod;
  every: number;
  /** the first month of a step in months */
  startingOn?: number;
  /** of a yearly rule */
  month?: number;
  /** 0: the last one */
  dayOfMonth?: number;
  /** only read, from schedules made elsewhere */
  daysOfMonth?: number[];
  weekOfMonth?: number;
  /** which of the weekdays in the month; 0: the last one */
  dayOfWeekCount?: number;
  /** 1 (Sunday) to 7 */
  dayOfWeek?: number[];
  weekOfYear?: number;
  dayOfYear?: number;
  /** seconds after midnight, on this device unless `showTimezone` says otherwise */
  time: number;
  /** the time is by the rule's own clock, since here it is on another day */
  showTimezone?: boolean;
}

const DAY = 24 * 60 * 60;
const DEFAULT_TIME = 9 * 60 * 60;
const EVERY_DAY = [1, 2, 3, 4, 5, 6, 7];

type Key = keyof RecurrenceSchedule;

/** Each period's key, with the first and last value of its lists. */
const PERIODS: Record<RepeatPeriod, readonly [key: Key, first: number, last: number]> = {
  dayOfYear: ['dy', 1, 366],
  dayOfMonth: ['D', 1, 31],
  weekOfYear: ['wy', 1, 53],
  // A month can touch six weeks. Only "every week" counts the last one, which few months have.
  weekOfMonth: ['wm', 1, 5],
  month: ['M', 1, 12],
  year: ['Y', 1970, 2099],
};

/** Numbers may come as text, from fields as from the service: they count as numbers. */
export function createSchedule(model: RepeatFormModel): RecurrenceSchedule {
  const [key, first, last] = PERIODS[model.type];
  const step = Number(model.every) || 1;
  const steps: number[] = [];
  for (let value = Number(model.startingOn ?? first); value <= last; value += step) steps.push(value);
  if (key === 'wm' && steps.length === 5) steps.push(6);

  const schedule: RecurrenceSchedule = { [key]: steps };
  const add = (to: Key, ...values: (number | undefined)[]) => {
    for (const given of values) {
      const value = Number(given);
      if (given === undefined || schedule[to]?.includes(value)) continue;
      schedule[to] = [...(schedule[to] ?? []), value];
    }
  };
  add('d', ...(model.dayOfWeek ?? []));
  add('wm', model.weekOfMonth);
  add('dc', model.dayOfWeekCount);
  add('wy', model.weekOfYear);
  add('M', model.month);
  add('D', model.dayOfMonth);
  add('dy', model.dayOfYear);
  add('t', model.time);
  return schedule;
}

/** `shift`: the minutes from the rule's time zone to this device's. */
export function parseSchedule(
  schedule: RecurrenceSchedule | null | undefined,
  shift: number,
): RepeatFormModel {
  const read = readNumbers(schedule);
  return { ...parseDays(read), ...parseTime(read, shift) };
}

const readNumbers = (schedule: RecurrenceSchedule | null | undefined): RecurrenceSchedule =>
  Object.fromEntries(
    Object.entries(schedule ?? {}).flatMap(([key, values]) => (values ? [[key, values.map(Number)]] : [])),
  );

type ToldTime = Pick<RepeatFormModel, 'time' | 'showTimezone'>;

function parseTime({ t, h, m }: RecurrenceSchedule, shift: number): ToldTime {
  const time = t?.[0] ?? (h?.length || m?.length ? (h?.[0] ?? 0) * 3600 + (m?.[0] ?? 0) * 60 : undefined);
  return time === undefined ? { time: DEFAULT_TIME } : tellTime(time, shift);
}

/**
 * A time of the rule's clock, by the user's. One that would pass midnight stays as it is: the rule's days would be
 * wrong for it, and can't move along, as the first Monday of a month or its last day show.
 */
export function tellTime(time: number, shift: number): ToldTime {
  const moved = time + shift * 60;
  return moved >= 0 && moved < DAY ? { time: moved } : { time, showTimezone: true };
}

/** Within the day: past midnight it begins anew. */
export const moveTime = (time: number, minutes: number) => (((time + minutes * 60) % DAY) + DAY) % DAY;

/** A step so large that one value is left comes round once in its period. */
const getStep = ([first, second]: number[], whenSingle: number) =>
  first === undefined || second === undefined ? whenSingle : second - first;

function parseDays(schedule: RecurrenceSchedule): Omit<RepeatFormModel, 'time'> {
  const { Y, M, D, d, dc, wm, wy, dy, t } = schedule;
  if (Y) return { type: 'year', every: getStep(Y, 1), month: M?.[0], dayOfMonth: D?.[0] };
  if (M) {
    const months = { type: 'month', every: getStep(M, 12), startingOn: M[0] } as const;
    if (D) return { ...months, dayOfMonth: D[0] };
    // A week and an occurrence together hardly ever meet.
    return { ...months, weekOfMonth: wm?.[0], dayOfWeekCount: dc?.[0] ?? (wm ? undefined : 1), dayOfWeek: d };
  }
  if (wm?.length === 1) return { type: 'month', every: 1, weekOfMonth: wm[0], dayOfWeek: d };
  if (wm) return { type: 'weekOfMonth', every: getStep(wm, 1), dayOfWeek: d };
  if (wy) return { type: 'weekOfYear', every: getStep(wy, 53), dayOfWeek: d };
  if (dy) return { type: 'dayOfYear', every: getStep(dy, 366), dayOfWeek: d };
  if (D && d) return { type: 'dayOfMonth', every: getStep(D, 31), dayOfWeek: d };
  if (D?.length === 1) return { type: 'month', every: 1, startingOn: 1, dayOfMonth: D[0] };
  if (D) return { type: 'month', every: 1, startingOn: 1, daysOfMonth: D };
  if (!d) return { type: 'dayOfYear', every: 1, dayOfWeek: t ? EVERY_DAY : [2] };
  if (!dc) return { type: 'weekOfYear', every: 1, dayOfWeek: d };
  return { type: 'month', every: 1, dayOfWeekCount: dc[0], dayOfWeek: d };
}

/** The steps in months of a cron text, by their names. */
export const CRON_PERIODS: Readonly<Record<string, string>> = {
  '*/2': 'Every two months',
  '*/3': 'Quarterly',
  '*/4': 'Every four months',
  '*/6': 'Biannually',
};

export const CRON_MONTHS: Readonly<Record<string, string>> = {
  1: 'January',
  2: 'February',
  3: 'March',
  4: 'April',
  5: 'May',
  6: 'June',
  7: 'July',
  8: 'August',
  9: 'September',
  10: 'October',
  11: 'November',
  12: 'December',
};

const DAY_NAMES = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'];

/** The minutes by which a time of the rule's zone has to move to be this device's. Zones may come as text. */
export const getZoneShift = (ruleOffset: number | string | null | undefined) =>
  Number(ruleOffset ?? 0) - new Date().getTimezoneOffset();

/** The zone of a rule's clock, for people. */
export const getZoneName = ({ tz_iana }: Partial<Pick<RecursionRuleRecord, 'tz_iana'>>) =>
  (tz_iana || 'UTC').replaceAll('_', ' ');

/** Of a cron weekday, 0 (Sunday) to 6; a schedule counts from 1. */
export function getFriendlyDayName(day: number | string = '0', short = false): string | undefined {
  const name = DAY_NAMES[Number(day)];
  return short ? name?.[0] : name;
}

export interface CronFormModel {
  cronType: 'period' | 'year' | 'month' | 'day' | 'week' | null;
  /** "09:00", on the user's clock */
  cronStartAt: string;
  /** empty: any day */
  cronDayOfMonth: string | number;
  /** a number, or a step such as "*\/3"; empty: any month */
  cronMonth: string | null;
  /** "0" (Sunday) to "6"; empty: any day */
  cronDayOfWeek: string[];
  cronBiWeekly: number | boolean;
  /** the start is on another day here, so it is shown by the rule's own clock */
  showTimezone?: boolean;
}

interface CronRule {
  /** minute, hour, day of the month, month, weekday */
  cronString?: string | null;
  biWeekly?: number | boolean | null;
  cronTZOffset?: number | string | null;
}

type CronTiming = Partial<Pick<RecursionRuleRecord, 'cron' | 'bi_weekly'>>;

export function decodeCronString({ cronString, biWeekly, cronTZOffset }: CronRule): CronFormModel {
  const cronBiWeekly = biWeekly || 0;
  if (!cronString) {
    return {
      cronType: null,
      cronStartAt: '09:00',
      cronDayOfMonth: 1,
      cronMonth: null,
      cronDayOfWeek: [],
      cronBiWeekly,
    };
  }
  const [minute, hour, dayOfMonth = '*', month = '*', dayOfWeek = '*'] = cronString.trim().split(/\s+/);
  const cronDayOfWeek = dayOfWeek === '*' ? [] : dayOfWeek.split(',');
  const cronDayOfMonth = dayOfMonth === '*' ? '' : dayOfMonth;
  const cronMonth = month === '*' ? '' : month;
  return {
    cronType: getCronType(cronDayOfMonth, cronMonth, cronDayOfWeek, !!cronBiWeekly),
    ...getLocalHour(Number(hour) || 0, Number(minute) || 0, Number(cronTZOffset ?? 0)),
    cronDayOfMonth,
    cronMonth,
    cronDayOfWeek,
    cronBiWeekly,
  };
}

function getCronType(dayOfMonth: string, month: string, daysOfWeek: string[], isBiWeekly: boolean) {
  if (isBiWeekly || month.includes('*/')) return 'period';
  if (month) return 'year';
  if (dayOfMonth) return 'month';
  return daysOfWeek.length === 1 ? 'week' : 'day';
}

/** The timing of a cron text as the editor shows it. `shift`: as for a schedule. */
export function parseCron({ cron, bi_weekly }: CronTiming, shift: number): RepeatFormModel {
  const decoded = decodeCronString({ cronString: cron, biWeekly: bi_weekly });
  const { cronType, cronMonth, cronDayOfMonth, cronDayOfWeek, cronBiWeekly } = decoded;
  const [minute, hour] = (cron ?? '').trim().split(/\s+/).map(Number);
  const time = parseTime({ h: [hour || 0], m: [minute || 0] }, shift);
  const dayOfMonth = Number(cronDayOfMonth) || 1;
  const dayOfWeek = cronDayOfWeek.map((day) => (Number(day) % 7) + 1);

  if (cronBiWeekly) return { type: 'weekOfYear', every: 2, dayOfWeek, ...time };
  if (cronType === 'year') return { type: 'year', every: 1, month: Number(cronMonth), dayOfMonth, ...time };
  if (cronType === 'period' || cronType === 'month') {
    const every = Number(cronMonth?.split('/')[1]) || 1;
    return { type: 'month', every, startingOn: 1, dayOfMonth, ...time };
  }
  if (cronType === 'week') return { type: 'weekOfYear', every: 1, dayOfWeek, ...time };
  return { type: 'dayOfYear', every: 1, dayOfWeek: dayOfWeek.length ? dayOfWeek : EVERY_DAY, ...time };
}

const twoDigits = (value: number) => String(value).padStart(2, '0');
const toClock = (seconds: number) =>
  `${twoDigits(Math.floor(seconds / 3600))}:${twoDigits(Math.floor(seconds / 60) % 60)}`;

function getLocalHour(hour: number, minute: number, zoneOffset: number) {
  const shift = zoneOffset - Number(getCurrentUser()?.tz_offset ?? 0);
  const { time, showTimezone = false } = tellTime((hour * 60 + minute) * 60, shift);
  return { cronStartAt: toClock(time), showTimezone };
}
