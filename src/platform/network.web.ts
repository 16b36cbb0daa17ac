import type { NetworkDoor } from './types';

export const network: NetworkDoor = {
  subscribe(listener) {
    const tell = () => listener({ isConnected: navigator.onLine, isInternetReachable: navigator.onLine });
    window.addEventListener('online', tell);
    window.addEventListener('offline', tell);
    tell();
    return () => {
      window.removeEventListener('online', tell);
      window.removeEventListener('offline', tell);
    };
  },
  // A browser tells of each change by itself.
  refresh() {},
};
