import type { LocalFile } from '@/platform/types';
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

/** TODO. Rejects when nothing was chosen or allowed. */
export const selectImage = async (): Promise<PickedMedia[]> => {
  throw new Error('Pictures can not be chosen yet');
};

/** TODO. Reads a chosen file, for calls that take its content as text. */
export const processFile = async (_file: PickedMedia, _withNewId?: boolean): Promise<ProcessedFile> => {
  throw new Error('Files can not be read yet');
};
