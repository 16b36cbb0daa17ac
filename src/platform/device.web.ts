import Constants from 'expo-constants';
import { createUuid } from './uuid';
import type { DeviceFacts } from './types';

export const device: DeviceFacts = {
  appVersion: Constants.expoConfig?.version ?? '',
  // A browser has no id of its own: it keeps the first one that it was given.
  async getUniqueId() {
    const id = localStorage.getItem('device_id') ?? createUuid();
    localStorage.setItem('device_id', id);
    return id;
  },
};
