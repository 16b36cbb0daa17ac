import NetInfo from '@react-native-community/netinfo';
import type { NetworkDoor } from './types';

export const network: NetworkDoor = {
  subscribe: (listener) =>
    NetInfo.addEventListener(({ isConnected, isInternetReachable }) =>
      listener({ isConnected, isInternetReachable: isInternetReachable ?? null }),
    ),
  refresh: () => void NetInfo.refresh(),
};
