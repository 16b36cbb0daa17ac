import { configure, getConfig, type Config } from '@testing-library/react';

const { getElementError: printPage } = getConfig();
const isWaiting = () => (getConfig() as Config & Record<string, unknown>)._disableExpensiveErrorDiagnostics;

configure({
  // What takes a moment on an idle machine can take many seconds on a busy one.
  asyncUtilTimeout: 20_000,
  // Whoever waits looks again and again, and would print the page each time: so much work that it holds up what is
  // waited for. It is printed when somebody reads the last message.
  getElementError(message, container) {
    if (!isWaiting()) return printPage(message, container);
    const error = Object.assign(new Error(), { name: 'TestingLibraryElementError' });
    return Object.defineProperty(error, 'message', {
      get: () => printPage(message, container).message,
      configurable: true,
    });
  },
});
