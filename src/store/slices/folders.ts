import type { FolderRecord } from '@/store/records';
import { createSlice, creation, listFetch, singleFetch, socketChanges } from '@/store/entity_slice';
import { addMissing } from '@/store/record_list';
import type { EntitySlice, OwnerFetchStates } from '@/store/shapes';

/** Fetch states by project, then by the folder that holds the folders: "" at the top. */
export type FoldersState = EntitySlice<FolderRecord, Record<string, OwnerFetchStates>>;

const initialState: FoldersState = { items: [], fetchInfo: {} };

export const folders = createSlice(initialState, {
  ...listFetch('FOLDERS_FETCH', 'folders', {
    buckets: ({ projectId, folderId }) => [[projectId, folderId]],
    lists: (folder, { projectId, folderId, type = folder.type }) =>
      folder.project_id === projectId && folder.parent_folder === folderId && folder.type === type,
  }),
  ...singleFetch('FOLDER_FETCH', 'folder'),
  ...creation('FOLDER_CREATE', 'folder', addMissing),
  ...socketChanges('FOLDER', 'folder'),
});
