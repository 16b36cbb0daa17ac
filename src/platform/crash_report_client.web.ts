import type { CrashReportClient } from './types';

/** Reports come from phones only. */
export const crashReportClient: CrashReportClient | undefined = undefined;
