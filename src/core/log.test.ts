import { config } from '@/core/config';
import { startCrashReports, type CrashReport, type CrashReportClient } from '@/core/crash_reports';
import { logError } from '@/core/log';

const reports: CrashReport[] = [];
let mayReport: (error: unknown) => boolean;
const client: CrashReportClient = {
  start: (options) => {
    mayReport = options.mayReport;
  },
  setUser: () => {},
  leaveBreadcrumb: () => {},
  send: (report) => void reports.push(report),
};

beforeEach(() => {
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  startCrashReports(client);
  reports.length = 0;
  Object.assign(config, { LOG_ERRORS: true });
});

it('groups reports by their context, except general ones and those of request workers', () => {
  const error = new Error('Network Error');
  logError(undefined, error);
  logError('socket', error);
  logError('requestWorker', error);
  expect(reports.map(({ context, groupingKey }) => [context, groupingKey])).toEqual([
    ['general', undefined],
    ['socket', 'socket'],
  ]);
});

it('keeps tokens and passwords out of reports', () => {
  const payload = {
    masterToken: 's3cret',
    user: { email: 'ann@test', password: 's3cret' },
    url: 'https://api.test/auth?code=s3cret&page=2',
  };
  logError('action', new Error('no'), { type: 'LOGIN', payload });
  expect(reports[0]?.customData).toEqual({
    type: 'LOGIN',
    payload: { user: { email: 'ann@test' }, url: 'https://api.test/auth?code=…&page=2' },
  });
});

it('filters errors that no code caught', () => {
  expect(mayReport(new Error('Network Error'))).toBe(false);
  expect(mayReport({ message: 'stopped', isCanceled: true })).toBe(false);
  expect(mayReport(new TypeError('x is undefined'))).toBe(true);
});

it('sends nothing while reports are switched off', () => {
  Object.assign(config, { LOG_ERRORS: false });
  logError('socket', new Error('no'));
  expect(reports).toEqual([]);
  expect(mayReport(new TypeError('x is undefined'))).toBe(false);
});
