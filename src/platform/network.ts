import NetInfo from '@react-native-community/netinfo';
import type { NetworkDoor } from './types';

// By itself the library asks a server of another company, which some networks and countries shut out.
NetInfo.configure({ reachabilityShouldRun: () => false });

export const network: NetworkDoor = {
  // As in a browser: a phone that is connected counts as online. Whether the service answers, requests tell.
  subscribe: (listener) =>
    NetInfo.addEventListener(({ isConnected }) =>
      listener({ isConnected, isInternetReachable: isConnected }),
    ),
  refresh: () => void NetInfo.refresh(),
};
