import * as Application from 'expo-application';
import Constants from 'expo-constants';
import { Platform, TurboModuleRegistry, type TurboModule } from 'react-native';
import type { DeviceFacts } from './types';

interface SourceCode extends TurboModule {
  getConstants(): { scriptURL?: string };
}

/** Where the running code comes from: a file of the app, unless it is a development build. */
const source = TurboModuleRegistry.get<SourceCode>('SourceCode')?.getConstants().scriptURL ?? '';

export const device: DeviceFacts = {
  appVersion: Constants.expoConfig?.version ?? '',
  developer: /^https?:\/\/([^:/]+)/.exec(source)?.[1],
  getUniqueId: async () =>
    Platform.OS === 'ios' ? Application.getIosIdForVendorAsync() : Application.getAndroidId(),
};
