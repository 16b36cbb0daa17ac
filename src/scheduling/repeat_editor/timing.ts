import { shallowEqual } from 'react-redux';
import {
  createSchedule,
  getZoneShift,
  moveTime,
  parseCron,
  parseSchedule,
  type RepeatFormModel,
} from '@/domain/schedule';
import { getCurrentUser } from '@/store/accessors';
import type { RecurrenceSchedule, RecursionRuleRecord } from '@/store/records';

/** What a rule says of its times; an item that doesn't repeat yet has none. */
export type RuleTiming = Partial<Pick<RecursionRuleRecord, 'schedule' | 'cron' | 'bi_weekly' | 'tz_offset'>>;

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

/** The rule's times by this device's clock. */
export function readTiming(rule: RuleTiming | undefined): RepeatFormModel {
  if (!rule) return fillIn(parseSchedule(null, 0));
  const shift = getZoneShift(rule.tz_offset);
  return fillIn(!rule.schedule && rule.cron ? parseCron(rule, shift) : parseSchedule(rule.schedule, shift));
}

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
  const hasSameDays = shallowEqual({ ...opened, time: 0 }, { ...model, time: 0 });
  if ((schedule || cron) && hasSameDays && opened.time === model.time) return schedule ?? null;

  // A new rule is made on the clock that the service knows of the user, which may not be the device's any more.
  const time = moveTime(model.time, -getZoneShift(rule ? rule.tz_offset : getCurrentUser()?.tz_offset));
  if (!schedule || !hasSameDays) return createSchedule({ ...model, time });
  const { h: _hour, m: _minute, ...days } = schedule;
  return { ...days, t: [time] };
}
