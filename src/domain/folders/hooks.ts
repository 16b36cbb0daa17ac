import { useSelector } from 'react-redux';
import { makeGetFolder } from '@/domain/folders/selectors';
import type { FolderRecord, Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';

const getFolder = makeGetFolder();

/** The folder as the store has it; nothing is fetched. */
export const useFolder = (folderId: Id | null | undefined): FolderRecord | undefined =>
  useSelector(({ folders }: RootState) => getFolder(folders.items, folderId));
