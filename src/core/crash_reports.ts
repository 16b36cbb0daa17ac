import { config } from '@/core/config';
import { getVersion } from '@/core/device';
import { crashReportClient } from '@/platform/crash_report_client';
import type { CrashReportClient, ReportedUser } from '@/platform/types';

export type { CrashReport, CrashReportClient, ReportedUser } from '@/platform/types';

// Without a client reports end here.
let client: CrashReportClient | undefined;

export function startCrashReports(newClient = crashReportClient): void {
  client = newClient;
  client?.start({ apiKey: config.BUGSNAG_MOBILE_API_KEY, appVersion: getVersion(), mayReport });
}

/** Failed requests have been reported already when nobody catches them. */
function mayReport(error: unknown): boolean {
  const { message = '', isCanceled } = (error ?? {}) as { message?: string; isCanceled?: boolean };
  const isKnown = /^(Request failed with status code|timeout of|Network Error)/.test(message);
  return config.LOG_ERRORS && !isKnown && !isCanceled;
}

export function setUserProps({ id, email, name }: ReportedUser): void {
  client?.setUser({ id, email, name });
}

/** Later reports tell of it, as of what led up to them. It may name nothing that belongs to the user. */
export function leaveBreadcrumb(text: string): void {
  client?.leaveBreadcrumb(text);
}

export function logError(report: { type?: string; error: unknown; customData?: unknown }): void {
  if (!config.LOG_ERRORS) return;
  const { type, error, customData } = report;
  try {
    client?.send({
      error,
      context: type,
      groupingKey: type === 'general' ? undefined : type,
      customData: withoutSecrets(customData),
    });
  } catch {
    // A report that fails must not add a second failure.
  }
}

const SECRET_FIELD = /token|password|secret|authorization|^(device_)?code$/i;
const SECRET_IN_ADDRESS = /([?&][^=&#]*(?:token|password|secret|code)[^=&#]*=)[^&#\s]+/gi;
const MAX_DEPTH = 8; // a payload may hold circles

/** A copy for reports: tokens and passwords would outlive the session there. */
export function withoutSecrets(value: unknown, depth = 0): unknown {
  if (typeof value === 'string') return value.replace(SECRET_IN_ADDRESS, '$1…');
  if (typeof value !== 'object' || value === null || value instanceof Date) return value;
  if (depth === MAX_DEPTH) return '…';
  if (Array.isArray(value)) return value.map((item) => withoutSecrets(item, depth + 1));
  const record = value instanceof Error ? { ...value, message: value.message } : value;
  const fields = Object.entries(record).filter(([name]) => !SECRET_FIELD.test(name));
  return Object.fromEntries(fields.map(([name, field]) => [name, withoutSecrets(field, depth + 1)]));
}
