import { setDefaultOptions } from 'date-fns';
import { type ReactNode, useMemo, useSyncExternalStore } from 'react';
import { LocaleContext, makeLocaleSettings } from '@/core/locale';
import { useCurrentTeam } from '@/domain/teams/hooks';
import { useCurrentUser } from '@/domain/users/hooks';
import { appState } from '@/platform/app_state';

const getUtcOffset = () => new Date().getTimezoneOffset();

/** In minutes. It follows the device into another time zone. */
export const useUtcOffset = () => useSyncExternalStore(appState.subscribe, getUtcOffset, getUtcOffset);

/** Dates are shown as the user likes them, and days counted as the team does. */
export function LocaleProvider({ children }: { children: ReactNode }) {
  const { date_format, time_format, week_start, language } = useCurrentUser() ?? {};
  const ignoreWeekends = useCurrentTeam()?.ignore_weekends;
  // Written dates stay until the settings change, and in another time zone they read otherwise.
  const utcOffset = useUtcOffset();
  const settings = useMemo(() => {
    const preferences = { date_format, time_format, week_start, language };
    const next = { ...makeLocaleSettings(preferences, ignoreWeekends), utcOffset };
    // Weeks and names of days are also worked out where no component reads the settings. At once: what is drawn
    // with the new settings would keep the old week.
    setDefaultOptions({ locale: next.getLocale(), weekStartsOn: next.weekStart });
    return next;
  }, [date_format, time_format, week_start, language, ignoreWeekends, utcOffset]);

  return <LocaleContext.Provider value={settings}>{children}</LocaleContext.Provider>;
}
