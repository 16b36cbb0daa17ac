import * as Application from 'expo-application';
import Constants from 'expo-constants';
import { Platform } from 'react-native';
import type { DeviceFacts } from './types';

export const device: DeviceFacts = {
  appVersion: Constants.expoConfig?.version ?? '',
  developer: Constants.expoConfig?.hostUri?.split(':')[0],
  getUniqueId: async () =>
    Platform.OS === 'ios' ? Application.getIosIdForVendorAsync() : Application.getAndroidId(),
};
