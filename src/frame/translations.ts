import { createInstance } from 'i18next';
import ChainedBackend, { type ChainedBackendOptions } from 'i18next-chained-backend';
import HttpBackend from 'i18next-http-backend';
import resourcesToBackend from 'i18next-resources-to-backend';
import { initReactI18next } from 'react-i18next';
import { config } from '@/core/config';
import { LANGUAGE_OPTIONS } from '@/core/constants';
import { texts } from './locales/en';

const NAMESPACES = [
  'addons',
  'annotation',
  'app-loading',
  'apps',
  'automation',
  'chat',
  'common',
  'date',
  'doc',
  'embed',
  'errors',
  'favorite',
  'fields',
  'file',
  'filter',
  'folder',
  'form',
  'help',
  'import',
  'labels',
  'milestone',
  'notifications',
  'onboarding',
  'project',
  'recurring',
  'search',
  'settings',
  'sidebar',
  'subteam',
  'task',
  'team',
  'template',
  'time-tracking',
  'user',
];

// Asked in this order until one has the texts. Without the first, the app's own are there before the first screen.
const hosted = { source: HttpBackend, options: { loadPath: config.TRANSLATIONS_URL } };
const bundled = {
  source: resourcesToBackend((_language: string, namespace: string) => texts[namespace] ?? {}),
  options: {},
};
const sources = config.TRANSLATIONS_URL ? [hosted, bundled] : [bundled];

const i18n = createInstance();

/** Keys without a text are English themselves, some behind the name of their group: "roles.Team Members". */
const readKey = (key: string) => key.replace(/^([a-zA-Z]+\.)+(?=.)/, '');

i18n
  .use(ChainedBackend)
  .use(initReactI18next)
  .init<ChainedBackendOptions>({
    initAsync: false,
    backend: {
      backends: sources.map(({ source }) => source),
      backendOptions: sources.map(({ options }) => options),
    },
    lng: 'en',
    fallbackLng: 'en',
    supportedLngs: LANGUAGE_OPTIONS.map(({ id }) => id),
    load: 'languageOnly',
    ns: NAMESPACES,
    defaultNS: 'common',
    nsSeparator: ':',
    parseMissingKeyHandler: readKey,
    interpolation: { escapeValue: false },
    react: { useSuspense: false },
  });

export default i18n;
