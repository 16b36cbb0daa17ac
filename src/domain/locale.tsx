import { setDefaultOptions } from 'date-fns';
import { type ReactNode, useMemo } from 'react';
import { LocaleContext, makeLocaleSettings } from '@/core/locale';
import { useCurrentTeam } from '@/domain/teams/hooks';
import { useCurrentUser } from '@/domain/users/hooks';

/** Dates are shown as the user likes them, and days counted as the team does. */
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
