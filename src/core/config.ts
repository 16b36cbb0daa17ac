import { Platform } from 'react-native';
import { device } from '@/platform/device';

// Settings of the build. The bundler puts their values in here, so each must be read by its full name.
const SERVICE_HOST =
  process.env.EXPO_PUBLIC_API_HOST || (Platform.OS === 'web' ? location.origin : 'http://localhost:3001');
// To a phone "localhost" is the phone itself: the local service runs where its development build comes from.
const API_HOST = device.developer
  ? SERVICE_HOST.replace('//localhost:', `//${device.developer}:`)
  : SERVICE_HOST;
const APP_DOMAIN = process.env.EXPO_PUBLIC_APP_DOMAIN || 'localhost';
const patterns = (setting = '') =>
  setting
    .split(/\s+/)
    .filter(Boolean)
    .map((pattern) => new RegExp(pattern));

const localDefaults = {
  /** domain of the web app, without a scheme; each team has a sub-domain of it */
  APP_DOMAIN,
  /** the web app's domain in production, whatever this build talks to */
  PRODUCTION_APP_DOMAIN: process.env.EXPO_PUBLIC_PRODUCTION_APP_DOMAIN || APP_DOMAIN,
  /** the domain under which the service's link shortener answers */
  LANDING_DOMAIN: process.env.EXPO_PUBLIC_LANDING_DOMAIN || '',
  /** base addresses of the REST interface and of the event socket, without a "/" at the end */
  HOST: API_HOST,
  SOCKET_HOST: process.env.EXPO_PUBLIC_SOCKET_HOST || API_HOST,
  /** where uploaded pictures lie, and the service that gives the same paths resized; as they are without them */
  USER_ASSETS_BASE_URL: process.env.EXPO_PUBLIC_USER_ASSETS_BASE_URL || '',
  IMAGE_SERVICE_BASE_URL: process.env.EXPO_PUBLIC_IMAGE_SERVICE_BASE_URL || '',
  /** where the interface's texts are kept, with {{lng}} and {{ns}} in it; without it the app uses its own */
  TRANSLATIONS_URL: process.env.EXPO_PUBLIC_TRANSLATIONS_URL || '',
  LOG_ERRORS: false,
  EVENTS_TRACKING_ENABLED: false,
  GA_TRACKING_ENABLED: false,
  INTERCOM_ENABLED: false,
  BLOCK_EXCLUDED_ACCOUNTS: true,
  /** e-mail addresses and team URLs that are never tracked; the settings hold patterns between spaces */
  EXCLUDED_ACCOUNTS: patterns(process.env.EXPO_PUBLIC_EXCLUDED_ACCOUNTS),
  EXCLUDED_TEAMS: patterns(process.env.EXPO_PUBLIC_EXCLUDED_TEAMS),
  MILESTONE_TASK_LISTS_ENABLED: false,
  /** the services whose links a user can embed */
  EMBED_HOSTS: {
    miro: 'miro.com',
    drive: 'drive.google.com',
    figma: 'www.figma.com',
    box: 'app.box.com',
    airtable: 'airtable.com',
    twitch: 'www.twitch.tv',
    twitchPlayer: 'player.twitch.tv',
    dropbox: 'www.dropbox.com',
  },
  /** where GIFs are searched for; the local service has a few */
  GIPHY_HOST: process.env.EXPO_PUBLIC_GIPHY_HOST || API_HOST,
  GIPHY_API_KEY: process.env.EXPO_PUBLIC_GIPHY_API_KEY || '',
  BUGSNAG_MOBILE_API_KEY: process.env.EXPO_PUBLIC_BUGSNAG_API_KEY || '',
  /** HOST: where Microsoft's sign-in page is */
  MICROSOFT_CONFIG: {
    HOST: process.env.EXPO_PUBLIC_MICROSOFT_HOST || API_HOST,
    CLIENT_ID: process.env.EXPO_PUBLIC_MICROSOFT_CLIENT_ID || '',
  },
  /** address of the outside time-tracking service; without it no task is handed over to its timer */
  HARVEST_HOST: process.env.EXPO_PUBLIC_HARVEST_HOST || '',
  /** where documents of other providers are shown, without a "/" at the end */
  GOOGLE_DOCS_HOST: process.env.EXPO_PUBLIC_GOOGLE_DOCS_HOST || 'https://docs.google.com',
  ONEDRIVE_HOST: process.env.EXPO_PUBLIC_ONEDRIVE_HOST || 'https://onedrive.live.com',
  /** stands between the fields that the app signs when it asks for a sign-up code; the service has the same */
  SIGNATURE_SEPARATOR: process.env.EXPO_PUBLIC_SIGNATURE_SEPARATOR ?? '::',
};

export type Config = Readonly<typeof localDefaults>;

const overrides: Record<string, Partial<Config>> = {
  production: {
    LOG_ERRORS: true,
    EVENTS_TRACKING_ENABLED: true,
    GA_TRACKING_ENABLED: true,
    INTERCOM_ENABLED: true,
  },
  master: { LOG_ERRORS: true },
  uat: { LOG_ERRORS: true, EVENTS_TRACKING_ENABLED: true },
};

/** True in a development build only. */
export function isDev(): boolean {
  return __DEV__;
}

/** The environment's name. */
export function getEnv(): string {
  return isDev() ? 'uat' : process.env.EXPO_PUBLIC_ENV || 'production';
}

export const debugLogEnabled = isDev;
export const isAndroid = Platform.OS === 'android';
export const isMobile = true;

/** Whether this runs inside the service's desktop shell. */
export function isElectron(): boolean {
  return false;
}

const current = { ...localDefaults, ...overrides[getEnv()] };
const snapshot = { ...current };
const backup: Partial<Config> = { APP_DOMAIN: process.env.EXPO_PUBLIC_BACKUP_APP_DOMAIN || APP_DOMAIN };

/** Read a value where it is needed and don't keep it: the app's domain can change while the app runs. */
export const config: Config = current;

/** Moves the web app's links to the backup domain, or back. */
export function updateAppDomain(useBackup: boolean): void {
  Object.assign(current, useBackup ? backup : snapshot);
}
