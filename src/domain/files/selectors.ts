import { weakMapMemoize } from 'reselect';
import { makeFindRecord, makeListSelector, NO_ITEMS } from '@/domain/list_selector';
import { putUnreadFirst } from '@/domain/notifications/unread_first';
import type { Order } from '@/domain/order';
import { toTime } from '@/domain/sorting';
import type { FileRecord, Id, NotificationRecord } from '@/store/records';
import type { UploadRow } from '@/store/slices/files';

type Files = readonly FileRecord[];
type MaybeId = Id | null | undefined;
type Notifications = readonly NotificationRecord[] | null;

const byNewest: Order<FileRecord> = { getNumber: ({ created_at }) => -toTime(created_at, 0) };

/** Belongs to a task, a message or a doc. */
const isAttached = ({ task, message, document }: FileRecord) => task || message || document;

const findFile = makeFindRecord<FileRecord>((file, id) => file.id === id);
/** The file with that id, whatever its state. */
export const makeGetFile = () => findFile;

// The files of one place: those with more unread notifications first, then the newest

const makeGetFilesOf = (place: 'project' | 'folder', withAttached: boolean) => {
  const getFiles = makeListSelector(
    (placeId: MaybeId) => (file: FileRecord) =>
      placeId && file[place] === placeId && !file.removed && (withAttached || !isAttached(file)),
    byNewest,
  );
  return (files: Files, placeId: MaybeId, notifications?: Notifications) =>
    putUnreadFirst(getFiles(files, placeId), notifications);
};

const getAllOfProject = makeGetFilesOf('project', true);
const getOfProject = makeGetFilesOf('project', false);
const getAllOfFolder = makeGetFilesOf('folder', true);
const getOfFolder = makeGetFilesOf('folder', false);

export const makeGetActiveProjectAllFiles = () => getAllOfProject;
/** Without the files of tasks, messages and docs. */
export const makeGetActiveProjectFiles = () => getOfProject;
export const makeGetActiveFolderAllFiles = () => getAllOfFolder;
/** Without the files of tasks, messages and docs. */
export const makeGetActiveFolderFiles = () => getOfFolder;

// What a user has uploaded, newest first

const isOfUser = (file: FileRecord, userId: MaybeId) => userId && file.uploader === userId && !file.removed;

const getOfUser = makeListSelector(
  (userId: MaybeId) => (file: FileRecord) => isOfUser(file, userId),
  byNewest,
);
export const makeGetActiveUserFiles = () => getOfUser;

const getOfUserByType = makeListSelector(
  (userId: MaybeId, type: string) => (file: FileRecord) =>
    (type === 'task' || type === 'message' || type === 'document') && file[type] && isOfUser(file, userId),
  byNewest,
);
/** Those attached to something of the type "task", "message" or "document". */
export const makeGetActiveUserFilesByType = () => getOfUserByType;

const getOfProjectAndUser = makeListSelector(
  (projectId: MaybeId, userId: MaybeId) => (file: FileRecord) =>
    projectId && file.project === projectId && !isAttached(file) && isOfUser(file, userId),
  byNewest,
);
export const makeGetActiveProjectUserFiles = () => getOfProjectAndUser;

const getOfConversationsAndUser = makeListSelector(
  (userId: MaybeId) => (file: FileRecord) => !file.project && isOfUser(file, userId),
  byNewest,
);
/** Those outside of projects, that is of direct and group chats. */
export const makeGetActiveConversationUserFiles = () => getOfConversationsAndUser;

const getProjects = weakMapMemoize((files: Files): readonly (Id | null)[] => [
  ...new Set(files.map(({ project }) => project ?? null)),
]);
/** The projects that the files belong to; null stands for those outside of projects. */
export const makeGetProjectsFromFiles = () => getProjects;

// Uploads

const SHOWN_AFTER_UPLOAD_MS = 3000;

/**
 * The uploads under way, and each finished one for a short while. The clock is read once for each list: whoever
 * shows it asks for a new list from time to time (`reloadUploading`).
 */
const getUploading = weakMapMemoize((uploading: readonly UploadRow[]): readonly UploadRow[] => {
  const shown = uploading.filter(
    ({ uploaded }) => !uploaded || Date.now() - toTime(uploaded, 0) < SHOWN_AFTER_UPLOAD_MS,
  );
  return shown.length ? shown : NO_ITEMS;
});
export const makeGetUploadingFiles = () => getUploading;

const getProcessing = (processing: readonly UploadRow[]) => processing;
/** The files that are being prepared for their upload. */
export const makeGetProcessingFiles = () => getProcessing;
