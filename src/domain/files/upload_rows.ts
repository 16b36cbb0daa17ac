import { createTempId } from '@/core/utils';
import type { UploadRow } from '@/store/slices/files';

/** What is known of a file before it is sent; the pickers name its size in one way or the other. */
interface FileToSend {
  name?: string;
  size?: number;
  sizeBytes?: number;
  uploadId?: string;
}

/** Gives the files ids of this device, so that two of one name keep their own progress. */
export const withUploadIds = <File extends object>(files: readonly File[]) =>
  files.map((file) => ({ ...file, uploadId: createTempId() }));

/** How the list of uploads shows the file. */
export const toUploadRow = ({ uploadId, name = '', size, sizeBytes }: FileToSend): UploadRow => ({
  uploadId,
  name,
  size: size || sizeBytes,
});
