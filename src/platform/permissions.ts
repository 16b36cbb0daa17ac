import { requestCameraPermissionsAsync } from 'expo-image-picker';
import { PermissionsAndroid, Platform, type Permission, type Rationale } from 'react-native';
import type { PermissionsDoor } from './types';

const { CAMERA, READ_EXTERNAL_STORAGE, WRITE_EXTERNAL_STORAGE } = PermissionsAndroid.PERMISSIONS;

// From this version of Android on, apps need no leave for the storage that they share.
const isStorageFree = () => Number(Platform.Version) >= 33;

async function ask(permissions: Permission[], rationale: Rationale): Promise<boolean> {
  try {
    for (const permission of permissions) {
      if ((await PermissionsAndroid.request(permission, rationale)) !== 'granted') return false;
    }
    return true;
  } catch {
    return false;
  }
}

const askForCamera = () =>
  ask(isStorageFree() ? [CAMERA] : [CAMERA, READ_EXTERNAL_STORAGE, WRITE_EXTERNAL_STORAGE], {
    title: 'Permission',
    message: 'We need your permission to use the camera.',
    buttonPositive: 'OK',
  });

const askForStorage = () =>
  ask(isStorageFree() ? [] : [WRITE_EXTERNAL_STORAGE], {
    title: 'Storage Permission',
    message: 'Plenor needs access to storage to download the file ',
    buttonPositive: 'OK',
  });

export const permissions: PermissionsDoor =
  Platform.OS === 'android'
    ? { askForCamera, askForStorage }
    : {
        askForCamera: async () => (await requestCameraPermissionsAsync()).granted,
        // iPhones ask for it by themselves.
        askForStorage: async () => true,
      };
