import { shallowEqual } from 'react-redux';
import {
  createSchedule,
  getZoneName,
  getZoneShift,
  moveTime,
  parseCron,
  parseSchedule,
  tellTime,
  type RepeatFormModel,
} from '@/domain/schedule';
import { getCurrentUser } from '@/store/accessors';
import type { RecurrenceSchedule, RecursionRuleRecord } from '@/store/records';

/** What a rule says of its times; an item that doesn't repeat yet has none. */
export type RuleTiming = Partial<
  Pick<RecursionRuleRecord, 'schedule' | 'cron' | 'bi_weekly' | 'tz_offset' | 'tz_iana'>
>;

const MONDAY = 2;

export const isByWeek = ({ weekOfMonth, dayOfWeekCount }: RepeatFormModel) =>
  weekOfMonth !== undefined || dayOfWeekCount !== undefined;

/** Each period has details of its own. Those that are missing get what its rows then show. */
export function fillIn(model: RepeatFormModel): RepeatFormModel {
  const { type, month = 1, startingOn = 1, dayOfMonth = 1 } = model;
  const dayOfWeek = model.dayOfWeek?.length ? model.dayOfWeek : [MONDAY];
  if (type === 'year') return { ...model, month, dayOfMonth };
  if (type !== 'month') return { ...model, dayOfWeek };
  return isByWeek(model) ? { ...model, startingOn, dayOfWeek } : { ...model, startingOn, dayOfMonth };
}

/** A new rule is made on the clock that the service knows of the user, which may not be the device's any more. */
const getShift = (rule: RuleTiming | undefined) =>
  getZoneShift(rule ? rule.tz_offset : getCurrentUser()?.tz_offset);

export const getRuleZone = (rule: RuleTiming | undefined) => getZoneName(rule ?? getCurrentUser() ?? {});

/** The rule's times by this device's clock, as far as its days hold here. */
export function readTiming(rule: RuleTiming | undefined): RepeatFormModel {
  if (!rule) return keepDay(rule, fillIn(parseSchedule(null, 0)));
  const shift = getShift(rule);
  return fillIn(!rule.schedule && rule.cron ? parseCron(rule, shift) : parseSchedule(rule.schedule, shift));
}

const getRuleTime = (rule: RuleTiming | undefined, { time, showTimezone }: RepeatFormModel) =>
  showTimezone ? time : moveTime(time, -getShift(rule));

/** What is set by this device's clock may be another day by the rule's. From then on the form tells that clock's time. */
export const keepDay = (rule: RuleTiming | undefined, model: RepeatFormModel): RepeatFormModel =>
  model.showTimezone ? model : { ...model, ...tellTime(getRuleTime(rule, model), getShift(rule)) };

const getDays = ({ time: _time, showTimezone: _showTimezone, ...days }: RepeatFormModel) => days;

/**
 * The schedule to send, by the rule's own clock. The model can't say all that a schedule can, so what the user
 * hasn't changed since `opened` goes back as the rule has it.
 */
export function writeTiming(
  rule: RuleTiming | undefined,
  opened: RepeatFormModel,
  model: RepeatFormModel,
): RecurrenceSchedule | null {
  const { schedule, cron } = rule ?? {};
  const time = getRuleTime(rule, model);
  const hasSameDays = shallowEqual(getDays(opened), getDays(model));
  if ((schedule || cron) && hasSameDays && getRuleTime(rule, opened) === time) return schedule ?? null;

  if (!schedule || !hasSameDays) return createSchedule({ ...model, time });
  const { h: _hour, m: _minute, ...days } = schedule;
  return { ...days, t: [time] };
}
