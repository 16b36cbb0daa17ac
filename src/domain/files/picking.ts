import { createToast } from '@/core/alerts';
import { isAndroid } from '@/core/config';
import { createTempId, createUuid } from '@/core/utils';
import type { PickedFile } from '@/domain/files/actions';
import { getFileExtension, getFileMediaType } from '@/domain/files/types';
import { readBase64 } from '@/platform/file_content';
import { permissions } from '@/platform/permissions';
import { picker } from '@/platform/picker';
import type { LocalFile, PickedItem } from '@/platform/types';
import type { Id } from '@/store/records';

/** A photo or a clip that the user has chosen. */
export interface PickedMedia {
  id: Id;
  path: string;
  name: string;
  size?: number;
  /** media class and extension: "image/jpg" */
  type: string;
  /** in a browser only, where an address can't be sent */
  file?: LocalFile['file'];
}

export interface ProcessedFile {
  id: Id;
  name: string;
  contentLength?: number;
  contentType: string;
  /** its content as a data address */
  base64: string;
  file: PickedMedia;
}

/** Without a media type an upload would go out as text, and arrive empty. */
const UNKNOWN_TYPE = 'application/octet-stream';

const TYPES: Record<string, string> = {
  csv: 'text/csv',
  doc: 'application/msword',
  docx: 'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  heic: 'image/heic',
  json: 'application/json',
  mov: 'video/quicktime',
  mp3: 'audio/mpeg',
  pdf: 'application/pdf',
  ppt: 'application/vnd.ms-powerpoint',
  pptx: 'application/vnd.openxmlformats-officedocument.presentationml.presentation',
  txt: 'text/plain',
  xls: 'application/vnd.ms-excel',
  xlsx: 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
  zip: 'application/zip',
};

/** Media class and extension, where the extension tells what it is. */
function getMediaType(name: string): string | undefined {
  const mediaClass = getFileMediaType(name);
  return mediaClass && `${mediaClass}/${getFileExtension(name)}`;
}

const getLastPart = (path: string) => path.slice(path.lastIndexOf('/') + 1);

/** The system tells the name of the photo in the gallery, also when it has made a JPEG of it. */
function getMediaName({ name, uri, type }: PickedItem): string {
  const known = name || getLastPart(uri) || `Image from ${isAndroid ? 'Android' : 'iOS'}.JPG`;
  const isJpeg = type === 'image/jpeg' || ['jpg', 'jpeg'].includes(getFileExtension(uri));
  return isJpeg ? known.replace(/\.heic$/i, '.jpg') : known;
}

function toPickedMedia(item: PickedItem): PickedMedia {
  const name = getMediaName(item);
  const type = getMediaType(name) || item.type || TYPES[getFileExtension(name)] || UNKNOWN_TYPE;
  return { id: createTempId(), path: item.uri, name, size: item.size, type, file: item.file };
}

async function pick(open: () => Promise<PickedItem[]>): Promise<PickedMedia[]> {
  const items = await open();
  if (!items.length) throw new Error('No file selected');
  return items.map(toPickedMedia);
}

/** A new photo or clip. Rejects when nothing was taken or allowed; the user has been told what they need to know. */
export async function useCamera(): Promise<PickedMedia[]> {
  if (!(await permissions.askForCamera())) {
    const secondaryContent = 'You need to give storage permission to access the camera';
    createToast('error', 'Permission Denied', { secondaryContent });
    throw new Error('Permission rejected');
  }
  return pick(picker.takePicture);
}

/** Photos and clips of the gallery. Rejects when nothing was chosen. */
export const selectImage = () => pick(picker.pickMedia);

/** Files of any kind; none when the user chooses nothing. */
export const selectDocuments = async (): Promise<PickedFile[]> =>
  (await picker.pickDocuments()).map((item) => {
    const name = item.name || getLastPart(item.uri);
    const type = item.type || getMediaType(name) || TYPES[getFileExtension(name)] || UNKNOWN_TYPE;
    return { ...item, name, type };
  });

/** As the service takes it. */
export const toPickedFile = ({ path, name, type, size, file }: PickedMedia): PickedFile => ({
  uri: path.startsWith('/') ? `file://${path}` : path,
  name,
  type,
  size,
  file,
});

/** Reads a chosen file, for calls that take its content as text. */
export async function processFile(file: PickedMedia, withNewId?: boolean): Promise<ProcessedFile> {
  const content = await readBase64({ uri: file.path, file: file.file });
  return {
    id: withNewId ? createUuid() : file.id,
    name: (file.name || getLastPart(file.path)).replace(/[^A-Za-z0-9.]/g, '_'),
    contentLength: file.size,
    contentType: file.type || UNKNOWN_TYPE,
    base64: `data:image/png;base64,${content}`, // the service takes every picture under this type
    file,
  };
}
