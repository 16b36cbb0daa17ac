import type { FolderRecord, Id } from '@/store/records';

import { byEvent, createOnce } from './lost_answers';
import { del, get, post, put, restCall } from './requests/call';
import { createFamily, family, listFamily, recordFamily } from './requests/families';
import type { Page } from './requests/fields';

interface FoldersQuery extends Page {
  projectId?: Id;
  /** the folder whose subfolders are asked for; missing: the top level */
  folderId?: Id;
  type?: FolderRecord['type'];
}

/** Every folder names the level that was asked for as its parent, whatever the service says. */
export const fetchFolders = restCall(({ projectId, folderId, type, offset, limit }: FoldersQuery) =>
  get(
    'folders',
    { project_id: projectId, folder_id: folderId, type, offset, limit },
    {
      read: (body) => ({
        ...body,
        items: body.items.map((folder: FolderRecord) => ({ ...folder, parent_folder: folderId })),
      }),
    },
  ),
);

export const createFolder = restCall(
  ({ project_id, parent_folder, folder_stack, type, name }: Partial<FolderRecord>) =>
    post<{ id: Id }>('folders', { project_id, folder_name: name, parent_folder, type, folder_stack }),
);

export const fetchFolder = restCall((id: Id) =>
  get<FolderRecord>(`folders/${id}`, undefined, { requires: 'id', quiet: true }),
);

export const updateFolder = restCall(
  (id: Id, { project, name, parent_folder, folder_stack }: Partial<FolderRecord> & { project?: Id }) =>
    put(`folders/${id}`, { project_id: project, name, parent_folder, folder_stack }),
);

export const removeFolder = restCall((id: Id) => del(`folders/${id}`));

export const foldersWorkers = [
  listFamily('FOLDERS_FETCH', fetchFolders, 'folders'),
  createFamily(
    'FOLDER_CREATE',
    createOnce(createFolder, byEvent('folders', 'folder_added')),
    ['folder'],
    ({ id }) => ({ folderId: id }),
  ),
  recordFamily('FOLDER_FETCH', fetchFolder, 'folderId', 'folder'),
  family('FOLDER_UPDATE', updateFolder, ['folderId', 'folderProps'], 'folder'),
  family('FOLDER_REMOVE', removeFolder, ['folderId']),
];
