import { useMemo } from 'react';
import { useSelector } from 'react-redux';
import { joinProgress, useFetchedList } from '@/domain/fetch_missing';
import { fetchFolders } from '@/domain/folders/actions';
import { makeGetFolders } from '@/domain/folders/selectors';
import type { FolderRecord, Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import type { FetchState } from '@/store/shapes';

interface Query<Item> {
  projectId: Id;
  folderId: Id;
  searchTerm: string;
  type: 'doc' | 'file';
  /** what the folder holds beside folders, in the order of the list */
  items: readonly Item[];
  findProgress: (state: RootState) => FetchState | undefined;
  fetchItems: () => Promise<unknown>;
}

const getFolders = makeGetFolders();

/** What stands in a folder, its folders first, and how far it has come from the service. */
export function useFolderContents<Item extends { id: Id; name?: string }>({
  projectId,
  folderId,
  searchTerm,
  type,
  items,
  findProgress,
  fetchItems,
}: Query<Item>) {
  const folders = useSelector((state: RootState) => getFolders(state.folders.items, projectId, folderId));
  const fetchOwnFolders = () => fetchFolders({ projectId, folderId, type });
  const ofFolders = useFetchedList(
    (state) => state.folders.fetchInfo[projectId]?.[folderId],
    fetchOwnFolders,
  );
  const ofItems = useFetchedList(findProgress, fetchItems);

  const found = useMemo<readonly (Item | FolderRecord)[]>(() => {
    const all = [...folders, ...items];
    return searchTerm ? all.filter(({ name }) => name?.toLowerCase().includes(searchTerm)) : all;
  }, [folders, items, searchTerm]);

  const refresh = async () => {
    await fetchOwnFolders();
    await fetchItems();
  };
  return { folders, found, progress: joinProgress(ofFolders, ofItems), refresh };
}
