import { createAlert, createToast } from '@/core/alerts';
import { setGlobalProgress } from '@/domain/app/actions';
import { copyUrlToClipboard, createAppUrl } from '@/domain/app_urls';
import { fileSaver } from '@/platform/file_saver';
import { links } from '@/platform/links';
import { permissions } from '@/platform/permissions';
import type { DownloadedFile } from '@/platform/types';
import type { Id } from '@/store/records';

// What the user does with a file beside looking at it in the app. All of these tell the user how it went.

interface StoredFile {
  url: string;
  name: string;
  /** in bytes; not every server tells how long its answer is */
  size?: number;
}

const TITLE = 'Downloading file';

/** Addresses of the service are encoded already: only what may not stand in any address is. */
export const encodeAddress = (url: string) => encodeURI(url).replace(/%25(?=[\da-f]{2})/gi, '%');

/** Names come from others, and must not lead out of the folder. */
export function toFileName(name: string): string {
  const last = name.slice(Math.max(name.lastIndexOf('/'), name.lastIndexOf('\\')) + 1);
  return ['', '.', '..'].includes(last) ? 'file' : last;
}

async function download({ url, name, size }: StoredFile): Promise<DownloadedFile | undefined> {
  setGlobalProgress(0, TITLE);
  try {
    const { status, file } = await fileSaver.download(
      encodeAddress(url),
      toFileName(name),
      (loaded, total = size) => setGlobalProgress(total ? Math.min(loaded / total, 1) : 0, TITLE),
    );
    if (status === 200) {
      setGlobalProgress(1, TITLE);
      return file;
    }
    createToast('error', 'Error downloading the file');
  } catch (error) {
    createToast('error', 'Error saving the file', { secondaryContent: (error as Error).message });
  }
  setGlobalProgress(0, TITLE);
  return undefined;
}

/** Fetches the file and hands it on; one that is `temporary` goes away after that. */
async function saveOnDevice(
  stored: StoredFile,
  temporary: boolean,
  failure: string,
  handOn: (file: DownloadedFile) => Promise<void>,
): Promise<void> {
  if (!(await permissions.askForStorage())) {
    const secondaryContent = 'You need to give storage permission to download the file';
    createToast('error', 'Permission Denied', { secondaryContent });
    return;
  }
  const file = await download(stored);
  if (!file) return;
  try {
    await handOn(file);
  } catch {
    createToast('error', failure);
  }
  if (temporary) await fileSaver.remove(file).catch(() => undefined); // the next start takes it away
}

/** Lets the user keep the file, or hand it to another app, which may read it later on. */
export const downloadOrOpenIn = (file: StoredFile) =>
  saveOnDevice(file, false, 'Error saving the file', async (downloaded) => {
    const result = await fileSaver.share(downloaded);
    if (result) createAlert('success', result === 'saved' ? 'File saved on your device.' : 'File shared.');
  });

/** Into the gallery; where there is none, as any file. */
export function saveImage(file: StoredFile) {
  const { saveToGallery } = fileSaver;
  if (!saveToGallery) return downloadOrOpenIn(file);
  return saveOnDevice(file, true, 'Error saving the image', async (downloaded) => {
    await saveToGallery(downloaded);
    createAlert('success', 'Image saved to your gallery.');
  });
}

/** Into the folder that all apps share. */
export const downloadFile = (file: StoredFile) =>
  saveOnDevice(file, true, 'Error saving the file', async (downloaded) => {
    await fileSaver.saveToDownloads?.(downloaded);
    createAlert('success', 'File saved in the Downloads folder.');
  });

/** In the system's viewer. A browser shows the address itself, in a tab that it opens only straight from the tap. */
export function previewFile(file: StoredFile) {
  const failure = 'Error opening the file';
  const { view } = fileSaver;
  if (view) return saveOnDevice(file, false, failure, view);
  return links.open(encodeAddress(file.url)).catch(() => createToast('error', failure));
}

export const copyFileUrlToClipboard = (fileId: Id) => copyUrlToClipboard(`${createAppUrl()}/files/${fileId}`);
