import type { FileRecord, Id, IsoDate } from '@/store/records';
import {
  type BucketPath,
  createSlice,
  listFetch,
  on,
  onItems,
  type Reaction,
  removal,
  singleFetch,
  toTombstone,
  update,
} from '@/store/entity_slice';
import {
  changeRecord,
  changeRecords,
  dropRecords,
  fetchedFirst,
  putFirst,
  putLast,
  withFields,
} from '@/store/record_list';
import type { OwnerFetchStates } from '@/store/shapes';
import { commentUpkeep, labelAddition, labelRemoval, labelUpkeep, projectRemoval } from '@/store/upkeep';

/** A file on its way to the service. */
export interface UploadRow {
  /** the device's own id, which tells two files of one name apart */
  uploadId?: string;
  name: string;
  size?: number;
  /** once the service has told it */
  id?: Id;
  /** 0 to 1 */
  progress?: number;
  /** when it was complete */
  uploaded?: IsoDate | Date | number;
}

export interface FilesState {
  items: FileRecord[];
  /** by group key ("task", "project", "folder", "user", "user-message", …), then by owner */
  fetchInfo: Record<string, OwnerFetchStates>;
  /** being prepared on the device */
  processing: UploadRow[];
  uploading: UploadRow[];
}

const initialState: FilesState = {
  items: [],
  fetchInfo: {
    task: {},
    project: {},
    folder: {},
    user: {},
    'user-message': {},
    'user-task': {},
    'user-document': {},
  },
  processing: [],
  uploading: [],
};

function getBuckets({ taskId, folderId, projectId, userId, type }: any): BucketPath[] {
  if (taskId) return [['task', taskId]];
  if (folderId) return [['folder', folderId]];
  if (projectId) return [['project', projectId]];
  if (userId) return [[type ? `user-${type}` : 'user', userId]];
  return [];
}

// Upload rows

type UploadedFile = Partial<Pick<UploadRow, 'uploadId' | 'id' | 'name'>>;

/** The service doesn't know our own ids: a file that it tells of takes the first row of its name that is still free. */
function findRow(rows: UploadRow[], { uploadId, id, name }: UploadedFile): UploadRow | undefined {
  if (uploadId) return rows.find((row) => row.uploadId === uploadId);
  return (
    rows.find((row) => id && row.id === id) ??
    rows.find((row) => !row.id && !row.uploaded && row.name === name)
  );
}

const changeRows = (
  state: FilesState,
  files: UploadedFile[],
  change: (row: UploadRow) => Partial<UploadRow>,
): FilesState => {
  const uploading = files.reduce((rows, file) => {
    const found = findRow(rows, file);
    return changeRecords(rows, (row) =>
      row === found && !row.uploaded ? withFields(row, { id: row.id ?? file.id, ...change(row) }) : row,
    );
  }, state.uploading);
  return uploading === state.uploading ? state : { ...state, uploading };
};

const finishRows = (state: FilesState, files: UploadedFile[]): FilesState =>
  changeRows(state, files, () => ({ progress: 1, uploaded: Date.now() }));

const isRowOf = (row: UploadRow, { uploadId, name }: UploadedFile) =>
  uploadId && row.uploadId ? row.uploadId === uploadId : row.name === name;

const dropRows = (state: FilesState, list: 'processing' | 'uploading', files: UploadedFile[]): FilesState => {
  const rows = dropRecords(state[list], (row) => files.some((file) => isRowOf(row, file)));
  return rows === state[list] ? state : { ...state, [list]: rows };
};

const showProgress: Reaction<FilesState> = (state, { files, progress }) =>
  files
    ? dropRows(
        changeRows(state, files, () => ({ progress })),
        'processing',
        files,
      )
    : state;

const uploadRows: Record<string, Reaction<FilesState>> = {
  FILE_PROCESS_START: (state, { file }) => ({ ...state, processing: [...state.processing, file] }),
  FILE_PROCESS_END: (state, { file }) => dropRows(state, 'processing', [file]),
  FILE_UPLOAD_START: (state, { file }) =>
    dropRows({ ...state, uploading: [...state.uploading, file] }, 'processing', [file]),
  FILE_UPLOAD_ERROR: (state, { file }) =>
    dropRows(dropRows(state, 'uploading', [file]), 'processing', [file]),

  FILES_UPLOAD_PROGRESS: showProgress,
  MESSAGE_SEND_PROGRESS: showProgress,
  FILE_UPLOAD_PROGRESS: (state, { fileId, fileName, loaded }) =>
    dropRows(
      changeRows(state, [{ id: fileId, name: fileName }], ({ size }) => ({
        progress: size ? Math.min(loaded / size, 1) : 0,
      })),
      'processing',
      [{ name: fileName }],
    ),

  MESSAGE_SEND_SUCCEEDED: (state, { fragment }) => finishRows(state, fragment?.files ?? []),
  // The message shows that it failed, and "Try Again" starts new rows.
  MESSAGE_SEND_FAILED: (state, { fragment }) => dropRows(state, 'uploading', fragment?.files ?? []),
  // A new list: its readers look again which rows were finished a while ago.
  FILE_RELOAD_UPLOADING: (state) => ({ ...state, uploading: [...state.uploading] }),
};

// Records

const addFile: Reaction<FilesState> = (state, { fileId, file, withUpload, uncounted }) => {
  if (!file) return state;
  if (!state.items.some(({ id }) => id === fileId)) return { ...state, items: putFirst(state.items, file) };

  // A file that comes back is not removed any more.
  const items = changeRecord(state.items, fileId, (stored) =>
    withFields(stored, { removed: undefined, error: undefined, ...file }),
  );
  const changed = items === state.items ? state : { ...state, items };
  return withUpload && !uncounted
    ? dropRows(finishRows(changed, [{ id: fileId, name: file.name }]), 'processing', [file])
    : changed;
};

/** The answer to an upload has no addresses yet; the socket may have brought them sooner. */
function takeUploaded(items: FileRecord[], uploaded: FileRecord[]): FileRecord[] {
  const stored = new Map(items.map((file) => [file.id, file]));
  const withAddresses = uploaded.map((file) => {
    const known = stored.get(file.id);
    return {
      ...file,
      thumbnail: file.thumbnail ?? known?.thumbnail,
      url: file.url ?? known?.url,
      download: file.download ?? known?.download,
    };
  });
  return fetchedFirst(items, withAddresses);
}

export const files = createSlice(initialState, {
  ...listFetch('FILES_FETCH', 'files', { buckets: getBuckets, hasMore: ({ hasMore }) => hasMore }),
  ...singleFetch('FILE_FETCH', 'file'),
  // Fetched by itself, a file may bring its project whole, or as `project_id`.
  FILE_FETCH_SUCCEEDED: onItems<FileRecord>((items, { file }) =>
    file?.id
      ? putLast(items, { ...file, project: file.project?.id ?? file.project ?? file.project_id })
      : items,
  ),

  FILE_ADD_SOCKET: addFile,
  FILES_UPLOAD_SUCCEEDED: (state, { files: uploaded }) =>
    uploaded ? finishRows({ ...state, items: takeUploaded(state.items, uploaded) }, uploaded) : state,
  FILE_UPDATE_REQUESTED: update('file'),
  FILE_UPDATE_SOCKET: update('file', { addsUnknown: true }),

  ...on(['FILE_REMOVE_REQUESTED', 'FILE_REMOVE_SOCKET'], removal('file', toTombstone)),
  FILES_REMOVE_SOCKET: onItems<FileRecord>((items, { fileIds = [] }) =>
    changeRecords(items, (file) => (fileIds.includes(file.id) ? toTombstone(file) : file)),
  ),
  ...on(
    ['TASK_REMOVE_REQUESTED', 'TASK_REMOVE_SOCKET'],
    onItems<FileRecord>((items, { taskId }) =>
      changeRecords(items, (file) => (taskId && file.task === taskId ? toTombstone(file) : file)),
    ),
  ),
  ...on(['PROJECT_REMOVE_REQUESTED', 'PROJECT_REMOVE_SOCKET'], projectRemoval),

  FILE_LABELS_ADD_REQUESTED: labelAddition('file'),
  FILE_LABELS_REMOVE_REQUESTED: labelRemoval('file'),
  ...labelUpkeep,
  ...commentUpkeep('file', ({ system }) => system),

  ...uploadRows,
});
