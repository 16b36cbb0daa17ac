import { Directory, File, Paths } from 'expo-file-system';
import { getPendingResultAsync } from 'expo-image-picker';
import {
  clearSharedPayloads,
  getResolvedSharedPayloadsAsync,
  getSharedPayloads,
  type SharePayload,
} from 'expo-sharing';
import type { SharedItem, ShareIntakeDoor } from './types';

/** Android calls a file such as "Prices.csv" a text, too, and tells its address. */
const isFile = ({ shareType, value }: SharePayload) =>
  (shareType !== 'text' && shareType !== 'url') || value.startsWith('content://');

/** A copy that stays: clearing the share deletes the original. Each lies in a folder of its own, to keep its name. */
async function keep(address: string): Promise<string> {
  const folder = new Directory(Paths.cache, 'shared', `${Date.now()}-${Math.random()}`);
  folder.create({ intermediates: true });
  // The library leaves brackets as they are, and Android takes no address with one.
  const copy = new File(`${folder.uri}/${encodeURIComponent(Paths.basename(address))}`);
  await new File(address).copy(copy);
  return copy.uri;
}

async function takeShared(): Promise<SharedItem[]> {
  const shared = getSharedPayloads();
  if (!shared.length) return [];
  // Android's own addresses hold a number in place of the file's name; that of the resolved copy ends with the name.
  const resolved = shared.some(isFile) ? await getResolvedSharedPayloadsAsync() : [];
  const items = await Promise.all(
    shared.map(async (item, index) => ({
      mimeType: isFile(item) ? item.mimeType : 'text/plain',
      data: isFile(item) ? await keep(resolved[index]?.contentUri ?? item.value) : item.value,
    })),
  );
  clearSharedPayloads();
  return items;
}

/** Android may end the app behind the camera: who wanted the picture is gone, and the next run is given it. */
async function takeLostPictures(): Promise<SharedItem[]> {
  const result = await getPendingResultAsync();
  const pictures = (result && 'assets' in result && result.assets) || [];
  return pictures.map(({ uri, mimeType }) => ({ mimeType, data: uri }));
}

export const shareIntake: ShareIntakeDoor = {
  take: async () => [...(await takeShared()), ...(await takeLostPictures())],
};
