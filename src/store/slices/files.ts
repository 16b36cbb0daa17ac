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
  withFields,
} from '@/store/record_list';
import type { OwnerFetchStates } from '@/store/shapes';
import { commentUpkeep, labelAddition, labelRemoval, labelUpkeep, projectRemoval } from '@/store/upkeep';

/** A file on its way to the service. */
export interface UploadRow {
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

export const initialState: FilesState = {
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

interface UploadedFile {
  id?: Id;
  name?: string;
}

/** Two files may have the same name, so a name only finds rows whose id isn't known yet. */
const isRowOf = (row: UploadRow, { id, name }: UploadedFile) => (row.id ? row.id === id : row.name === name);

const changeRows = (
  state: FilesState,
  files: UploadedFile[],
  change: (row: UploadRow, file: UploadedFile) => Partial<UploadRow>,
): FilesState => {
  const uploading = changeRecords(state.uploading, (row) => {
    const file = !row.uploaded && files.find((one) => isRowOf(row, one));
    return file ? withFields(row, { id: row.id ?? file.id, ...change(row, file) }) : row;
  });
  return uploading === state.uploading ? state : { ...state, uploading };
};

const finishRows = (state: FilesState, files: UploadedFile[]): FilesState =>
  changeRows(state, files, () => ({ progress: 1, uploaded: Date.now() }));

const dropRows = (state: FilesState, list: 'processing' | 'uploading', names: unknown[]): FilesState => {
  const rows = dropRecords(state[list], ({ name }) => names.includes(name));
  return rows === state[list] ? state : { ...state, [list]: rows };
};

const getNames = (files: UploadedFile[]) => files.map(({ name }) => name);

const showProgress: Reaction<FilesState> = (state, { files, progress }) =>
  files
    ? dropRows(
        changeRows(state, files, () => ({ progress })),
        'processing',
        getNames(files),
      )
    : state;

const uploadRows: Record<string, Reaction<FilesState>> = {
  FILE_PROCESS_START: (state, { file }) => ({ ...state, processing: [...state.processing, file] }),
  FILE_PROCESS_END: (state, { file }) => dropRows(state, 'processing', [file.name]),
  FILE_UPLOAD_START: (state, { file }) =>
    dropRows({ ...state, uploading: [...state.uploading, file] }, 'processing', [file.name]),
  FILE_UPLOAD_ERROR: (state, { file }) =>
    dropRows(dropRows(state, 'uploading', [file.name]), 'processing', [file.name]),

  FILES_UPLOAD_PROGRESS: showProgress,
  MESSAGE_SEND_PROGRESS: showProgress,
  FILE_UPLOAD_PROGRESS: (state, { fileId, fileName, loaded }) =>
    dropRows(
      changeRows(state, [{ id: fileId, name: fileName }], ({ size }) => ({
        progress: size ? Math.min(loaded / size, 1) : 0,
      })),
      'processing',
      [fileName],
    ),

  MESSAGE_SEND_SUCCEEDED: (state, { fragment }) => finishRows(state, fragment?.files ?? []),
  // The message shows that it failed, and "Try Again" starts new rows.
  MESSAGE_SEND_FAILED: (state, { fragment }) => dropRows(state, 'uploading', getNames(fragment?.files ?? [])),
  // A new list: its readers look again which rows were finished a while ago.
  FILE_RELOAD_UPLOADING: (state) => ({ ...state, uploading: [...state.uploading] }),
};

// Records

const addFile: Reaction<FilesState> = (state, { fileId, file, withUpload }) => {
  if (!file) return state;
  if (!state.items.some(({ id }) => id === fileId)) return { ...state, items: putFirst(state.items, file) };

  // A file that comes back is not removed any more.
  const items = changeRecord(state.items, fileId, (stored) =>
    withFields(stored, { removed: undefined, error: undefined, ...file }),
  );
  const changed = items === state.items ? state : { ...state, items };
  return withUpload
    ? dropRows(finishRows(changed, [{ id: fileId, name: file.name }]), 'processing', [file.name])
    : changed;
};

export const files = createSlice(initialState, {
  ...listFetch('FILES_FETCH', 'files', { buckets: getBuckets, hasMore: ({ hasMore }) => hasMore }),
  ...singleFetch('FILE_FETCH', 'file'),

  FILE_ADD_SOCKET: addFile,
  FILES_UPLOAD_SUCCEEDED: (state, { files: uploaded }) =>
    uploaded ? finishRows({ ...state, items: fetchedFirst(state.items, uploaded) }, uploaded) : state,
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
