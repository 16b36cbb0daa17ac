import { makeGetFolder } from '@/domain/folders/selectors';
import { store } from '@/store';
import type { Id } from '@/store/records';

interface Place {
  folderId?: Id | null;
  /** the way to it, with itself as the last */
  folderStack?: readonly Id[];
}

const getFolder = makeGetFolder();

/** The nearest folder that is left: while a form was filled in, somebody may have deleted the open one. */
export function findPlace({ folderId, folderStack }: Place): { folderId?: Id | null; folderStack?: Id[] } {
  const path = folderStack ? [...folderStack] : undefined;
  const isGone = (id: Id) => !!getFolder(store.getState().folders.items, id)?.removed;
  const gone = (path ?? (folderId ? [folderId] : [])).findIndex(isGone);
  if (gone < 0) return { folderId, folderStack: path };
  const left = path?.slice(0, gone);
  return { folderId: left?.at(-1), folderStack: left };
}
