import { act, render, screen } from '@testing-library/react';
import { useContext } from 'react';
import { Text } from 'react-native';
import { network } from '@/platform/network';
import type { NetworkState } from '@/platform/types';
import { AppStateContext, AppStateProvider, useIsConnected } from './app_state';

function Report() {
  const { isConnected, isConnecting, appState, orientation } = useContext(AppStateContext);
  const connection = isConnected ? 'online' : isConnecting ? 'undecided' : 'offline';
  return <Text role="status">{[connection, useIsConnected(), appState, orientation].join()}</Text>;
}

it('tells online from offline and from not known yet, and looks again only while offline', () => {
  jest.useFakeTimers();
  const listeners = new Set<(state: NetworkState) => void>();
  jest.spyOn(network, 'subscribe').mockImplementation((listener) => {
    listeners.add(listener);
    return () => listeners.delete(listener);
  });
  const refresh = jest.spyOn(network, 'refresh').mockImplementation(() => {});
  render(
    <AppStateProvider>
      <Report />
    </AppStateProvider>,
  );
  const change = (isConnected: boolean, isInternetReachable: boolean | null) => {
    refresh.mockClear();
    act(() => {
      listeners.forEach((listener) => listener({ isConnected, isInternetReachable }));
      jest.advanceTimersByTime(0);
    });
    jest.advanceTimersByTime(1100);
    return [screen.getByRole('status').textContent?.split(',').slice(0, 2).join(), refresh.mock.calls.length];
  };
  expect(change(true, null)).toEqual(['undecided,false', 0]);
  expect(change(true, false)).toEqual(['offline,false', 2]);
  expect(change(true, true)).toEqual(['online,true', 0]);
  jest.useRealTimers();
});
