import { getCalendars, getLocales } from 'expo-localization';
import type { LocaleDoor } from './types';

export const locale: LocaleDoor = {
  getLanguage: () => getLocales()[0]?.languageCode ?? 'en',
  getTimeZone: () => getCalendars()[0]?.timeZone ?? undefined,
};
