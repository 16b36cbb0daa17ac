import { AppState } from 'react-native';

let asked = 0;

/**
 * The phones' script engine keeps the time zone that it has once read. It looks again only when it must work out a date
 * that it doesn't remember, so each time another one is asked for.
 */
function noticeTimeZone() {
  asked += 1;
  new Date(Date.UTC(1970 + (asked % 30), asked % 12)).getTimezoneOffset();
}

/** Whether the app is in the foreground ("active"); in a browser, whether its tab is the one shown. */
export const appState = {
  get: (): string => AppState.currentState,
  subscribe(listener: (state: string) => void): () => void {
    const subscription = AppState.addEventListener('change', (state) => {
      // Before anything is drawn again.
      if (state === 'active') noticeTimeZone();
      listener(state);
    });
    return () => subscription.remove();
  },
};
