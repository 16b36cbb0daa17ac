import { tz } from '@date-fns/tz';
import { addDays, differenceInDays, format, isSameDay, parseISO, startOfDay, type Locale } from 'date-fns';
import { de } from 'date-fns/locale/de';
import { enUS } from 'date-fns/locale/en-US';
import { es } from 'date-fns/locale/es';
import { fr } from 'date-fns/locale/fr';
import { it } from 'date-fns/locale/it';
import { ja } from 'date-fns/locale/ja';
import { pt } from 'date-fns/locale/pt';
import { ru } from 'date-fns/locale/ru';
import { zhCN } from 'date-fns/locale/zh-CN';
import type { LanguageId } from '@/core/constants';
import { logError } from '@/core/log';

/** Milliseconds since 1970, or ISO 8601 text: a bare date there is midnight UTC, a time without a zone is local. */
export type DateValue = Date | number | string;

export const LOCALES: Readonly<Record<LanguageId, Locale>> = {
  en: enUS,
  zh: zhCN,
  fr,
  de,
  it,
  ja,
  pt,
  ru,
  es,
};

export type ClockFormat = '12h' | '24h';
export type DateFormat = 'mm/dd/yyyy' | 'dd/mm/yyyy' | 'yyyy/mm/dd';

const clocks = {
  '12h': { shortTime: 'h:mm', time: 'h:mma' },
  '24h': { shortTime: 'H:mm', time: 'H:mm' },
};

/** The display patterns for each date format, with the times of one clock. */
export function getDateFormats(clock: ClockFormat) {
  const { shortTime, time } = clocks[clock];
  const monthFirst = {
    shortTime,
    time,
    date: 'MMM d',
    shortDate: 'M/d',
    longDate: 'EEEE, MMMM d',
    dateTimeShort: `MMM d, ${time}`,
    dateTime: `MMM d 'at' ${time}`,
    fullDateShort: 'MMM d, yy',
    fullDate: 'MMM d, yyyy',
    machineFriendlyFullDate: 'MM/dd/yyyy',
    fullDateTime: `MMM d, yyyy 'at' ${time}`,
  };
  return {
    'mm/dd/yyyy': monthFirst,
    'dd/mm/yyyy': {
      shortTime,
      time,
      date: 'd MMM',
      shortDate: 'd/M',
      longDate: 'EEEE, d MMMM',
      dateTimeShort: `d MMM, ${time}`,
      dateTime: `d MMM 'at' ${time}`,
      fullDateShort: 'd MMM, yy',
      fullDate: 'd MMM, yyyy',
      machineFriendlyFullDate: 'dd/MM/yyyy',
      fullDateTime: `d MMM, yyyy 'at' ${time}`,
    },
    'yyyy/mm/dd': {
      ...monthFirst,
      fullDateShort: 'yy, MMM d',
      fullDate: 'yyyy, MMM d',
      machineFriendlyFullDate: 'yyyy/MM/dd',
      fullDateTime: `yyyy, MMM d 'at' ${time}`,
    },
  } satisfies Record<DateFormat, typeof monthFirst>;
}

export type DateFormatSet = ReturnType<typeof getDateFormats>[DateFormat];

const MAX_SKEW_MS = 5000;
let serverOffsetMs = 0;

// The service writes its time without the fraction of the second, and its answers take a while to come.
const TIME_STEP_MS = 1000;
/** how far the service's clock is ahead by the answer that came quickest */
let clockSkewMs: number | undefined;

/**
 * Takes over the service's clock; a device that is further off is left as it is, since its user may want that.
 * `sentMs` is when the request went out: an answer that took long doesn't mean that a clock was changed.
 */
export function setServerTime(serverDate: Date, sentMs = Date.now()): void {
  const skew = serverDate.getTime() - Date.now();
  serverOffsetMs = Math.abs(skew) < MAX_SKEW_MS ? skew : 0;
  if (!serverDate.getTime()) return;
  const isClockSet = clockSkewMs === undefined || serverDate.getTime() - sentMs < clockSkewMs - MAX_SKEW_MS;
  clockSkewMs = isClockSet ? skew : Math.max(clockSkewMs!, skew);
}

/** The service's time at that time of the device, whatever its clock says. It can be a second late, but not early. */
export const toServerTime = (deviceMs: number) =>
  clockSkewMs === undefined ? deviceMs : deviceMs + clockSkewMs + TIME_STEP_MS;

/** Now in the service's time, whatever the device's clock says. It can be a second early, but not late. */
export const getServerNow = () => Date.now() + (clockSkewMs ?? 0);

/** How far the clocks of the device and the service may be apart all the same. */
export const CLOCKS_MS = 60_000;

/** Now, by the service's clock. */
export function getServerDate(): Date {
  return new Date(Date.now() + serverOffsetMs);
}

/** A date as the service takes it. Null stays and clears the field; what is no date is left out. */
export function normalizeDateForServer(value: DateValue | null | undefined): string | null | undefined {
  if (value === null) return null;
  if (!value) return undefined;
  const date = new Date(value);
  return Number.isNaN(date.getTime()) ? undefined : date.toISOString();
}

/** The date by a display pattern, in the user's language unless told otherwise; empty when it can't be written. */
export function formatDate(date: DateValue, pattern: string, locale?: Locale): string {
  try {
    return format(new Date(date), pattern, { locale });
  } catch (error) {
    logError('date-time', error, { date, format: pattern });
    return '';
  }
}

/** The instant at which the clocks of an IANA zone show the text's date and time. */
export function parseFromTimeZone(text: string, zone: string): Date {
  const instant = parseISO(text, { in: tz(zone) }).getTime();
  // Some calendars name zones in a way of their own.
  return new Date(Number.isNaN(instant) ? text : instant);
}

/** Whether the text is a time-stamp of the service. */
export function isIsoDate(text: string): boolean {
  return /\d{4}-\d{2}-\d{2}T\d{2}:\d{2}:\d{2}(\.\d{3})?Z/.test(text) && !Number.isNaN(Date.parse(text));
}

/** The start of the earliest local day, in milliseconds. */
export function getEarliestDate(dates: readonly DateValue[]): number {
  return Math.min(...getDayStarts(dates));
}

/** The start, not the end, of the latest local day, in milliseconds. */
export function getLatestDate(dates: readonly DateValue[]): number {
  return Math.max(...getDayStarts(dates));
}

function getDayStarts(dates: readonly DateValue[]): number[] {
  return dates.map((date) => startOfDay(new Date(date)).getTime());
}

/** The day at a time of day, as its clocks show it: 17:00 stays 17:00 when the clocks change that day. */
export function getDateFromDefaultTime(day: DateValue, secondsAfterMidnight: number): Date {
  const given = new Date(day);
  const date = startOfDay(given);
  // From 0:00 on: where the clocks change at midnight, the day itself begins at 1:00.
  date.setHours(0, 0, secondsAfterMidnight);
  return isSameDay(date, given) ? date : addDays(date, differenceInDays(given, date));
}

export interface DurationOptions {
  /** empty text for a duration of nothing */
  onlyIfExists?: boolean;
  hoursPadStart?: number;
  /** days by themselves: "1d 01:01" in place of "25:01" */
  showDays?: boolean;
  showSeconds?: boolean;
}

/** Clock text of a duration: "01:02:03". */
export function getFormattedDuration(ms: number, options: DurationOptions = {}): string {
  const { onlyIfExists = false, hoursPadStart = 2, showDays = false, showSeconds = true } = options;
  const total = Math.floor(Math.abs(ms) / 1000);
  if (onlyIfExists && total === 0) return '';
  const days = Math.floor(total / 86400);
  const hours = Math.floor(total / 3600) - (showDays ? days * 24 : 0);
  const twoDigits = (value: number) => String(value % 60).padStart(2, '0');
  return [
    ms < 0 ? '-' : '',
    showDays ? `${days}d ` : '',
    String(hours).padStart(hoursPadStart, '0'),
    `:${twoDigits(Math.floor(total / 60))}`,
    showSeconds ? `:${twoDigits(total)}` : '',
  ].join('');
}
