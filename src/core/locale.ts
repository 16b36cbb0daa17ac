import { type Day, differenceInBusinessDays, differenceInDays, type Locale } from 'date-fns';
import { createContext } from 'react';
import type { LanguageId } from '@/core/constants';
import {
  type ClockFormat,
  type DateFormat,
  type DateFormatSet,
  type DateValue,
  formatDate,
  getDateFormats,
  LOCALES,
} from '@/core/dates';

/** How dates and times are shown: as the user likes them, and as the team counts its days. */
export interface LocaleSettings {
  dateTimeFormats: DateFormatSet;
  /** 0 = Sunday */
  weekStart: Day;
  /** missing when the user has chosen none, though times are shown in 12 hours then */
  timeFormat: ClockFormat | undefined;
  language: LanguageId | undefined;
  getLocale: () => Locale;
  /** by the name of a pattern in `dateTimeFormats`, or by a pattern */
  formatDate: (date: DateValue, pattern: string) => string;
  ignoreWeekends: boolean;
  differenceInDays: (later: DateValue, earlier: DateValue) => number;
}

export const LocaleContext = createContext<LocaleSettings | undefined>(undefined);

interface Preferences {
  date_format?: DateFormat;
  time_format?: ClockFormat;
  week_start?: number;
  language?: LanguageId;
}

export function makeLocaleSettings(
  { date_format, time_format, week_start, language }: Preferences,
  ignoreWeekends: boolean | undefined,
): LocaleSettings {
  const formats = getDateFormats(time_format === '24h' ? '24h' : '12h');
  const dateTimeFormats = formats[date_format ?? 'mm/dd/yyyy'] ?? formats['mm/dd/yyyy'];
  const weekStart = (week_start ?? 0) as Day;
  const base = LOCALES[language ?? 'en'] ?? LOCALES.en;
  const locale = { ...base, options: { ...base.options, weekStartsOn: weekStart } };
  return {
    dateTimeFormats,
    weekStart,
    timeFormat: time_format,
    language,
    getLocale: () => locale,
    formatDate: (date, pattern) =>
      formatDate(date, dateTimeFormats[pattern as keyof DateFormatSet] ?? pattern, locale),
    ignoreWeekends: !!ignoreWeekends,
    differenceInDays: ignoreWeekends ? differenceInBusinessDays : differenceInDays,
  };
}
