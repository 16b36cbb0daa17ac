import { makeFindRecord, makeListSelector } from '@/domain/list_selector';
import { compareNames } from '@/domain/sorting';
import type { FolderRecord, Id } from '@/store/records';

type MaybeId = Id | null | undefined;

const findFolder = makeFindRecord<FolderRecord>((folder, id) => folder.id === id);
/** The folder with that id, whatever its state. */
export const makeGetFolder = () => findFolder;

const getFolders = makeListSelector(
  (projectId: MaybeId, parentFolderId: MaybeId) => (folder: FolderRecord) =>
    !folder.removed &&
    folder.project_id === projectId &&
    (folder.parent_folder ?? null) === (parentFolderId ?? null),
  { compare: compareNames },
);
/** The folders inside another one, by name. */
export const makeGetFolders = () => getFolders;
