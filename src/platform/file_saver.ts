import { Asset, requestPermissionsAsync } from 'expo-media-library';
import { shareAsync } from 'expo-sharing';
import { Platform, Share } from 'react-native';
import BlobUtil from 'react-native-blob-util';
import type { DownloadedFile, FileSaverDoor } from './types';
import { createUuid } from './uuid';

const TELL_EVERY_MS = 250;
const UNKNOWN_TYPE = 'application/octet-stream';

const isAndroid = Platform.OS === 'android';
const getFolder = () => `${BlobUtil.fs.dirs.CacheDir}/downloads`;
// Names may hold what would end or change an address.
const toUri = (path: string) => `file://${path.split('/').map(encodeURIComponent).join('/')}`;
const toPath = ({ uri }: DownloadedFile) => decodeURIComponent(uri.replace('file://', ''));

/** Other apps may read a file long after they were given it, so only the last run's files can go. */
let cleaning: Promise<void> | undefined;
const cleanUp = () => (cleaning ??= BlobUtil.fs.unlink(getFolder()).catch(() => undefined));

/**
 * Before Android 10 that folder is one like others. What the library does there leaves an empty file with the name, and
 * writes over an older one.
 */
async function copyToOldDownloads(path: string) {
  const [, name = '', ending = ''] = /([^/]*?)(\.[^./]*)?$/.exec(path) ?? [];
  const getPlace = (copy: number) =>
    `${BlobUtil.fs.dirs.LegacyDownloadDir}/${name}${copy ? ` (${copy})` : ''}${ending}`;
  let copy = 0;
  while (await BlobUtil.fs.exists(getPlace(copy))) copy += 1;
  await BlobUtil.fs.cp(path, getPlace(copy));
}

async function shareOnIphone({ uri }: DownloadedFile) {
  const { action, activityType } = await Share.share({ url: uri });
  if (action === Share.dismissedAction) return undefined;
  return activityType?.includes('SaveToFiles') ? 'saved' : 'shared';
}

async function shareOnAndroid({ uri, type }: DownloadedFile) {
  await shareAsync(uri, { mimeType: type });
  return undefined;
}

export const fileSaver: FileSaverDoor = {
  async download(url, name, tell) {
    await cleanUp();
    const folder = `${getFolder()}/${createUuid()}`;
    await BlobUtil.fs.mkdir(folder);
    // The iPhone's viewer looks for a file whose name ends before the question mark.
    const path = `${folder}/${name.replaceAll('?', '_')}`;
    const download = BlobUtil.config({ path }).fetch('GET', url);
    // Numbers may come as text, and an unknown length as -1.
    download.progress({ interval: TELL_EVERY_MS }, (loaded, total) =>
      tell(Number(loaded), Number(total) > 0 ? Number(total) : undefined),
    );
    const { status, headers } = (await download).info();
    const type = headers['Content-Type'] ?? headers['content-type'] ?? UNKNOWN_TYPE;
    return { status, file: { uri: toUri(path), name, type: type.replace(/;.*$/, '') } };
  },
  remove: (file) => BlobUtil.fs.unlink(toPath(file)),
  share: isAndroid ? shareOnAndroid : shareOnIphone,
  async saveToGallery({ uri }) {
    if (!isAndroid) await requestPermissionsAsync(true);
    await Asset.create(uri);
  },
  ...(isAndroid && {
    async saveToDownloads(file) {
      if (Number(Platform.Version) < 29) return copyToOldDownloads(toPath(file));
      const entry = { name: file.name, parentFolder: '', mimeType: file.type };
      await BlobUtil.MediaCollection.copyToMediaStore(entry, 'Download', toPath(file));
    },
  }),
  async view(file) {
    if (isAndroid) await BlobUtil.android.actionViewIntent(toPath(file), file.type);
    else await BlobUtil.ios.openDocument(toPath(file));
  },
};
