import type * as api from '@/api/files';
import { toUploadRow, withUploadIds } from '@/domain/files/upload_rows';
import type { LocalFile } from '@/platform/types';
import { dispatchPromise, fetchResources } from '@/store';
import type { FileRecord, Id } from '@/store/records';

// The store shows each change at once; the promises settle when the service has answered.

type FilesQuery = Parameters<typeof api.fetchFiles>[0];
type UploadTarget = Parameters<typeof api.uploadFiles>[1];
type FileProps = Partial<FileRecord> & Parameters<typeof api.updateFile>[1];
type CopyTarget = Parameters<typeof api.copyFile>[1];

export interface PickedFile extends LocalFile {
  size?: number;
  sizeBytes?: number;
}

const tellOfEach = (type: string, files: readonly Parameters<typeof toUploadRow>[0][]) =>
  files.forEach((file) => dispatchPromise({ type, payload: { file: toUploadRow(file) } }));

/** Shows that the files are being prepared, until their upload starts or `endFilesProcess` is called. */
export const startFilesProcess = (files: readonly Pick<PickedFile, 'name' | 'size' | 'sizeBytes'>[]) =>
  tellOfEach('FILE_PROCESS_START', files);

export const endFilesProcess = (files: readonly Pick<PickedFile, 'name' | 'size' | 'sizeBytes'>[]) =>
  tellOfEach('FILE_PROCESS_END', files);

/** Sends all files in one request. Gives their records, or nothing when it failed: the user has been told then. */
export async function uploadFiles(
  files: readonly PickedFile[],
  target: UploadTarget = {},
): Promise<FileRecord[] | undefined> {
  const uploads = withUploadIds(files);
  tellOfEach('FILE_UPLOAD_START', uploads);
  try {
    return await dispatchPromise({
      type: 'FILES_UPLOAD_REQUESTED',
      payload: { files: uploads, fileProps: target },
    });
  } catch {
    tellOfEach('FILE_UPLOAD_ERROR', uploads);
    return undefined;
  }
}

/** Lets the list of uploads drop those that were finished a while ago. */
export const reloadUploading = (): Promise<void> => dispatchPromise({ type: 'FILE_RELOAD_UPLOADING' });

export const fetchFiles = (params: FilesQuery, fetchAll?: boolean): Promise<any> =>
  fetchResources('FILES_FETCH_REQUESTED', { ...params }, fetchAll);

/** Whoever shows the files of the project, or of one of its folders, asks for them again. */
export const refetchProjectFiles = (projectId: Id): Promise<void> =>
  dispatchPromise({ type: 'REFETCH_PROJECT_FILES', payload: { projectId } });

export const fetchFile = (fileId: Id): Promise<FileRecord> =>
  dispatchPromise({ type: 'FILE_FETCH_REQUESTED', payload: { fileId } });

/** With `preventSave` only the store changes. */
export const updateFile = (fileId: Id, fileProps: FileProps, preventSave?: boolean): Promise<any> =>
  dispatchPromise({ type: 'FILE_UPDATE_REQUESTED', payload: { fileId, fileProps }, preventSave });

export const addFileLabels = (fileId: Id, labels: Id[]): Promise<any> =>
  dispatchPromise({ type: 'FILE_LABELS_ADD_REQUESTED', payload: { fileId, labels } });

export const addFileLabel = (fileId: Id, labelId: Id) => addFileLabels(fileId, [labelId]);

export const removeFileLabels = (fileId: Id, labels: Id[]): Promise<any> =>
  dispatchPromise({ type: 'FILE_LABELS_REMOVE_REQUESTED', payload: { fileId, labels } });

export const removeFileLabel = (fileId: Id, labelId: Id) => removeFileLabels(fileId, [labelId]);

export const removeFile = (fileId: Id): Promise<any> =>
  dispatchPromise({ type: 'FILE_REMOVE_REQUESTED', payload: { fileId } });

/** The store learns of it from the service's events. */
export const removeFiles = (fileIds: Id[]): Promise<any> =>
  dispatchPromise({ type: 'FILES_REMOVE_REQUESTED', payload: { fileIds } });

export const copyFile = (fileId: Id, copyOptions: CopyTarget): Promise<any> =>
  dispatchPromise({ type: 'FILE_COPY_REQUESTED', payload: { fileId, copyOptions } });
