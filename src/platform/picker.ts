import { getDocumentAsync } from 'expo-document-picker';
import {
  launchCameraAsync,
  launchImageLibraryAsync,
  UIImagePickerPreferredAssetRepresentationMode,
  type ImagePickerOptions,
  type ImagePickerResult,
} from 'expo-image-picker';
import type { PickerDoor } from './types';

const OPTIONS: ImagePickerOptions = {
  mediaTypes: ['images', 'videos'],
  quality: 0.6,
  // Otherwise iPhones hand on photos in a format that few others can show.
  preferredAssetRepresentationMode: UIImagePickerPreferredAssetRepresentationMode.Compatible,
};

const toItems = ({ assets }: ImagePickerResult) =>
  (assets ?? []).map(({ uri, fileName, mimeType, fileSize }) => ({
    uri,
    name: fileName,
    type: mimeType,
    size: fileSize,
  }));

export const picker: PickerDoor = {
  takePicture: async () => toItems(await launchCameraAsync(OPTIONS)),
  pickMedia: async () =>
    toItems(await launchImageLibraryAsync({ ...OPTIONS, allowsMultipleSelection: true })),
  async pickDocuments() {
    const { assets } = await getDocumentAsync({ multiple: true });
    return (assets ?? []).map(({ uri, name, mimeType, size }) => ({ uri, name, type: mimeType, size }));
  },
};
