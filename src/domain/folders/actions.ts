import type * as api from '@/api/folders';
import { createUuid } from '@/core/utils';
import { dispatchPromise, fetchResources } from '@/store';
import { getCurrentUserId } from '@/store/accessors';
import type { FolderRecord, Id } from '@/store/records';

// The store shows a new folder at once, and learns of other changes from the service's events.

type FoldersQuery = Parameters<typeof api.fetchFolders>[0];
type FolderProps = Parameters<typeof api.updateFolder>[1];

export const createFolder = (props: Partial<FolderRecord>): Promise<{ id: Id }> =>
  dispatchPromise({
    type: 'FOLDER_CREATE_REQUESTED',
    payload: {
      folder: {
        name: '',
        ...props,
        id: createUuid(),
        created_by: getCurrentUserId(),
        created_at: new Date().toISOString(),
      },
    },
  });

export const fetchFolders = (params: FoldersQuery, fetchAll?: boolean): Promise<any> =>
  fetchResources('FOLDERS_FETCH_REQUESTED', { ...params }, fetchAll);

export const fetchFolder = (folderId: Id): Promise<FolderRecord> =>
  dispatchPromise({ type: 'FOLDER_FETCH_REQUESTED', payload: { folderId } });

/** With `preventSave` the service isn't asked. */
export const updateFolder = (folderId: Id, folderProps: FolderProps, preventSave?: boolean): Promise<any> =>
  dispatchPromise({ type: 'FOLDER_UPDATE_REQUESTED', payload: { folderId, folderProps }, preventSave });

export const removeFolder = (folderId: Id): Promise<any> =>
  dispatchPromise({ type: 'FOLDER_REMOVE_REQUESTED', payload: { folderId } });
