import { debugLogEnabled } from '@/core/config';
import * as crashReports from '@/core/crash_reports';

let user: crashReports.ReportedUser = {};

/** Reports an unexpected failure; `context` says where it arose. It never throws. */
export function logError(context: string | undefined, error: unknown, customData?: unknown): void {
  const type = context ?? 'general';
  console.warn(type, error, crashReports.withoutSecrets(customData));
  // The request client has already reported what makes a worker fail.
  if (type !== 'requestWorker') crashReports.logError({ type, error, customData });
}

/** Prints in a development build only. */
export function debugLog(...values: unknown[]): void {
  if (debugLogEnabled()) console.log(...values);
}

/** Names the signed-in user in later reports. */
export function setUserProps(newUser: crashReports.ReportedUser): void {
  user = newUser;
  crashReports.setUserProps(newUser);
}

export function getUserProps(): crashReports.ReportedUser {
  return user;
}
