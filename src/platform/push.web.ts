import type { PushDoor } from './types';

// A browser could show pushes, but our service sends none to it.
export const push: PushDoor = {
  isSupported: false,
  requestPermission: async () => false,
  getToken: async () => {
    throw new Error('A browser gets no push messages');
  },
  onMessage: () => () => {},
  onTap: () => () => {},
  takeTap: () => undefined,
  setBadge() {},
  dismiss() {},
  dismissAll() {},
};
