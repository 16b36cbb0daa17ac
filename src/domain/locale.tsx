import {
  type Day,
  differenceInBusinessDays,
  differenceInDays,
  type Locale,
  setDefaultOptions,
} from 'date-fns';
import { createContext, type ReactNode, useMemo } from 'react';
import { type DateFormatSet, type DateValue, formatDate, getDateFormats, LOCALES } from '@/core/dates';
import { useCurrentTeam } from '@/domain/teams/hooks';
import { useCurrentUser } from '@/domain/users/hooks';
import type { TeamRecord, UserRecord } from '@/store/records';

/** How dates and times are shown: as the user likes them, and as the team counts its days. */
export interface LocaleSettings {
  dateTimeFormats: DateFormatSet;
  /** 0 = Sunday */
  weekStart: Day;
  /** missing when the user has chosen none, though times are shown in 12 hours then */
  timeFormat: UserRecord['time_format'];
  language: UserRecord['language'];
  getLocale: () => Locale;
  /** by the name of a pattern in `dateTimeFormats`, or by a pattern */
  formatDate: (date: DateValue, pattern: string) => string;
  ignoreWeekends: boolean;
  differenceInDays: (later: DateValue, earlier: DateValue) => number;
}

export const LocaleContext = createContext<LocaleSettings | undefined>(undefined);

type Preferences = Pick<UserRecord, 'date_format' | 'time_format' | 'week_start' | 'language'>;

export function makeLocaleSettings(
  { date_format, time_format, week_start, language }: Preferences,
  ignoreWeekends: TeamRecord['ignore_weekends'],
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

export function LocaleProvider({ children }: { children: ReactNode }) {
  const { date_format, time_format, week_start, language } = useCurrentUser() ?? {};
  const ignoreWeekends = useCurrentTeam()?.ignore_weekends;
  const settings = useMemo(() => {
    const preferences = { date_format, time_format, week_start, language };
    const next = makeLocaleSettings(preferences, ignoreWeekends);
    // Weeks and names of days are also worked out where no component reads the settings. At once: what is drawn
    // with the new settings would keep the old week.
    setDefaultOptions({ locale: next.getLocale(), weekStartsOn: next.weekStart });
    return next;
  }, [date_format, time_format, week_start, language, ignoreWeekends]);

  return <LocaleContext.Provider value={settings}>{children}</LocaleContext.Provider>;
}
