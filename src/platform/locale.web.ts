import type { LocaleDoor } from './types';

export const locale: LocaleDoor = {
  getLanguage: () => navigator.language.split('-')[0]!,
  getTimeZone: () => Intl.DateTimeFormat().resolvedOptions().timeZone,
};
