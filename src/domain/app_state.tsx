import {
  createContext,
  useEffect,
  useMemo,
  useState,
  useSyncExternalStore,
  type ComponentType,
  type ReactNode,
} from 'react';
import { useWindowDimensions } from 'react-native';
import { Provider } from 'react-redux';
import { appState as foreground } from '@/platform/app_state';
import { network } from '@/platform/network';
import type { NetworkState } from '@/platform/types';
import { store } from '@/store';

// While the device is offline the system is asked this often, so that coming back is noticed quickly.
const REFRESH_MS = 500;

export type AppStateValue = {
  isConnected: boolean;
  /** The system doesn't know yet; with neither of the two the device is offline. */
  isConnecting: boolean;
  /** "active" in the foreground */
  appState: string;
  orientation: 'portrait' | 'landscape';
};

export const AppStateContext = createContext<AppStateValue>({
  isConnected: false,
  isConnecting: true,
  appState: 'active',
  orientation: 'portrait',
});

/** False while the system doesn't know yet. */
export const isOffline = ({
  isConnected,
  isConnecting,
}: Pick<AppStateValue, 'isConnected' | 'isConnecting'>) => !isConnected && !isConnecting;

function useNetworkState(): NetworkState {
  const [state, setState] = useState<NetworkState>({ isConnected: null, isInternetReachable: null });
  useEffect(() => network.subscribe(setState), []);
  return state;
}

/** Whether the app is in the foreground ("active"). */
export const useAppState = () => useSyncExternalStore(foreground.subscribe, foreground.get, foreground.get);

/** False as well while the system doesn't know yet. */
export function useIsConnected(): boolean {
  const { isConnected, isInternetReachable } = useNetworkState();
  return Boolean(isConnected && isInternetReachable);
}

/** What every screen can know of the device. */
export function AppStateProvider({ children }: { children?: ReactNode }) {
  const state = useNetworkState();
  const isConnected = state.isConnected === true && state.isInternetReachable === true;
  const isConnecting = state.isConnected === null || state.isInternetReachable === null;
  const needsRefresh = isOffline({ isConnected, isConnecting });
  useEffect(() => {
    if (!needsRefresh) return;
    const timer = setInterval(() => network.refresh(), REFRESH_MS);
    return () => clearInterval(timer);
  }, [needsRefresh]);

  const appState = useAppState();
  const { width, height } = useWindowDimensions();
  const orientation = height >= width ? 'portrait' : 'landscape';
  const value = useMemo(
    (): AppStateValue => ({ isConnected, isConnecting, appState, orientation }),
    [isConnected, isConnecting, appState, orientation],
  );
  return <AppStateContext value={value}>{children}</AppStateContext>;
}

/** Puts the store and the device's state around a component: once, around the view that draws all screens. */
export function withAppPropsProvider<Props extends object>(Component: ComponentType<Props>) {
  return function WithAppProps(props: Props) {
    return (
      <Provider store={store}>
        <AppStateProvider>
          <Component {...props} />
        </AppStateProvider>
      </Provider>
    );
  };
}
