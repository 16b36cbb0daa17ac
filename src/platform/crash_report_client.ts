import Bugsnag, { type NotifiableError } from '@bugsnag/expo';
import type { CrashReportClient } from './types';

export const crashReportClient: CrashReportClient | undefined = {
  start({ apiKey, appVersion, mayReport }) {
    Bugsnag.start({
      apiKey,
      appVersion,
      onError: ({ unhandled, originalError }) => !unhandled || mayReport(originalError),
      // By itself it would add the addresses of requests and the console's texts, which hold what nobody else may read.
      enabledBreadcrumbTypes: ['error', 'state'],
      autoTrackSessions: false,
      logger: null,
    });
  },
  setUser: ({ id, email, name }) => Bugsnag.setUser(id, email, name),
  leaveBreadcrumb: (text) => Bugsnag.leaveBreadcrumb(text),
  send({ error, context, groupingKey, customData }) {
    Bugsnag.notify(error as NotifiableError, (event) => {
      event.context = context;
      event.groupingHash = groupingKey;
      if (customData) event.addMetadata('customData', customData);
    });
  },
};
