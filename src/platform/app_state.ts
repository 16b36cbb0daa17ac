import { AppState } from 'react-native';

/** Whether the app is in the foreground ("active"); in a browser, whether its tab is the one shown. */
export const appState = {
  get: (): string => AppState.currentState,
  subscribe(listener: (state: string) => void): () => void {
    const subscription = AppState.addEventListener('change', listener);
    return () => subscription.remove();
  },
};
