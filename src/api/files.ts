import { CLOCKS_MS } from '@/core/dates';
import { showFailure } from '@/core/errors';
import { isRefusal } from '@/core/request';
import { convertToFormData, delay } from '@/core/utils';
import type { LocalFile } from '@/platform/types';
import { countDepartures } from '@/store';
import { getCurrentUserId } from '@/store/accessors';
import type { FileRecord, Id } from '@/store/records';

import { byEvent, findMade, noteSent, type Sent } from './lost_answers';
import { del, get, post, put, restCall } from './requests/call';
import { bulkFamily, family, recordFamily } from './requests/families';
import type { Page } from './requests/fields';

interface FilesQuery extends Page {
  projectId?: Id;
  userId?: Id;
  taskId?: Id;
  folderId?: Id;
  /** with `userId`: what the files are attached to */
  type?: 'message' | 'task' | 'document';
}

export const fetchFiles = restCall(
  ({ projectId, userId, taskId, folderId, type, offset = 0, limit = 15 }: FilesQuery) =>
    get(
      'files',
      { project_id: projectId, user_id: userId, task_id: taskId, folder_id: folderId, type, offset, limit },
      { requires: 'files' },
    ),
);

interface UploadTarget {
  project?: Id | null;
  task?: Id;
  doc?: Id;
  folder?: Id | null;
  folder_stack?: Id[];
}

// The addresses of a fresh upload lead nowhere until the service has processed the file.
const withoutAddresses = (file: FileRecord) => ({
  ...file,
  original_download: file.download,
  thumbnail: null,
  url: null,
  download: null,
});

export const uploadFiles = restCall(
  (
    files: LocalFile[],
    { project, task, doc, folder, folder_stack }: UploadTarget,
    onProgress?: (sent: number, total: number) => void,
  ) =>
    post('files', convertToFormData({ files, folder_stack }), {
      params: { project_id: project, task_id: task, doc_id: doc, folder_id: folder },
      onUploadProgress: ({ loaded, total }) => onProgress?.(loaded, total),
      read: (body) => (body.files ?? []).map(withoutAddresses),
    }),
);

const newFiles = byEvent('files', 'file_added');

/** A broken connection needs a moment. */
const LOOKS_AFTER_MS = [0, 2000, 4000];
/** In a dead network a phone may wait for minutes. */
const LONGEST_LOOK_MS = 20_000;

interface SentFile extends Sent {
  size?: number;
}

/** What the service has made of an upload that seems to have failed: all its files, or nothing. */
async function findUploaded(sent: readonly SentFile[], { project, task, doc }: UploadTarget) {
  const departures = countDepartures();
  const userId = getCurrentUserId();
  const isThere = (file: FileRecord) =>
    file.uploader === userId &&
    (task ? file.task === task : doc ? file.document === doc : !file.task && !file.document) &&
    (!project || file.project === project);
  for (const ms of LOOKS_AFTER_MS) {
    await delay(ms);
    if (countDepartures() !== departures) return undefined;
    const reading = newFiles.read(sent[0]!.sentMs - CLOCKS_MS).catch(() => undefined);
    const told = await Promise.race([reading, delay(LONGEST_LOOK_MS)]);
    if (!told) continue;
    const files = (told as FileRecord[]).filter(isThere);
    // Many photos have one name.
    const find = (one: SentFile) =>
      findMade(
        files.filter(({ size }) => size === one.size),
        one,
        userId,
      );
    const found = sent.flatMap((one) => find(one) ?? []);
    return found.length === sent.length ? found : undefined;
  }
  return undefined;
}

/** Fails only when the service doesn't have the files: whoever reads that adds them once more. */
async function uploadSurely(
  files: (LocalFile & { size?: number; sizeBytes?: number })[],
  target: UploadTarget,
  onProgress?: (sent: number, total: number) => void,
) {
  const before = newFiles.getHeld() ?? [];
  const sent = files.map(({ name, size, sizeBytes, file }) => ({
    ...noteSent(name, before),
    size: size || sizeBytes || file?.size,
  }));
  let isAllSent = false as boolean;
  try {
    return await uploadFiles.quietly(files, target, (loaded, total) => {
      isAllSent = loaded === total;
      onProgress?.(loaded, total);
    });
  } catch (error) {
    const uploaded = isAllSent && !isRefusal(error) && (await findUploaded(sent, target));
    if (uploaded) return uploaded.map(withoutAddresses);
    showFailure(error);
    throw error;
  }
}

/** Whoever shows the file says there that it can't be had. */
export const fetchFile = restCall((id: Id) => get<FileRecord>(`files/${id}`, undefined, { quiet: true }));

interface FileProps {
  archived?: boolean;
  folder?: Id | null;
  folder_stack?: Id[];
  annotations_task_id?: Id;
}

export const updateFile = restCall(
  (id: Id, { archived, folder, folder_stack, annotations_task_id }: FileProps) =>
    put<FileRecord>(
      `files/${id}`,
      { archived, folder_id: folder, folder_stack, annotations_task_id },
      { quiet: true, read: (body) => body.data },
    ),
);

export const addFileLabels = restCall((id: Id, labels: Id[]) => put(`files/${id}/labels`, { labels }));

export const removeFileLabels = restCall((id: Id, labels: Id[]) => del(`files/${id}/labels`, { labels }));

export const removeFile = restCall((id: Id) => del(`files/${id}`));

export const removeFiles = restCall((ids: Id[]) => del('files', { file_ids: ids }));

export const copyFile = restCall((id: Id, target: { project_id?: Id; task_id?: Id }) =>
  post(`files/${id}/copy`, target),
);

interface ExternalFiles {
  project?: Id;
  task?: Id;
  doc?: Id;
  files: unknown[];
  folder_id?: Id;
  folder_stack?: Id[];
}

/** Lets the service fetch files from an outside storage. */
export const externalLoad = restCall(
  ({ project, task, doc, files, folder_id, folder_stack }: ExternalFiles) =>
    post(
      'files/import',
      { project_id: project, task_id: task, doc_id: doc, files, folder_id, folder_stack },
      { quiet: true },
    ),
);

export const fetchRemovedFiles = restCall(({ offset, limit }: Page) => get('files/trash', { offset, limit }));

export const recoverRemovedFiles = restCall((items: unknown[]) => put('files/recover', { items }));

/** Packs files and folders into one archive. */
export const downloadFiles = restCall(({ file_ids, folder_ids }: { file_ids?: Id[]; folder_ids?: Id[] }) =>
  post('files/archive_download', { file_ids, folder_ids }, { quiet: true }),
);

/** Enough of a file to find it among the uploads. */
export const nameUpload = ({ name, uploadId }: { name?: string; uploadId?: string }) => ({ name, uploadId });

export const filesWorkers = [
  family('FILES_FETCH', fetchFiles, ['payload'], {
    successPayload: ({ files, hasMore }, { payload }) => ({ files, hasMore, ...payload }),
    errorPayload: (_error, { payload }) => ({ ...payload }),
  }),
  family('FILES_UPLOAD', uploadSurely, ['files', 'fileProps'], {
    successPayload: (files) => ({ files }),
    progress: true,
    progressPayload: (progress, { payload }) => ({
      files: (payload.files ?? []).map(nameUpload),
      progress,
    }),
  }),
  recordFamily('FILE_FETCH', fetchFile, 'fileId', 'file'),
  family('FILE_UPDATE', updateFile, ['fileId', 'fileProps'], 'file'),
  family('FILE_LABELS_ADD', addFileLabels, ['fileId', 'labels']),
  family('FILE_LABELS_REMOVE', removeFileLabels, ['fileId', 'labels']),
  family('FILE_REMOVE', removeFile, ['fileId']),
  bulkFamily('FILES_REMOVE', removeFiles, ['fileIds'], 'fileId'),
  family('FILE_COPY', copyFile, ['fileId', 'copyOptions']),
];
