import type { Id } from '@/store/records';

// A folder's path holds the ids from the project's root folder down to it, joined by "." or as a list. The web app
// writes "root" for the root folder, since each project has one for docs and one for files.

const ROOT = 'root';

type FolderPath = string | readonly Id[] | null | undefined;

const toElements = (path: string | readonly Id[]): readonly Id[] =>
  typeof path === 'string' ? path.split('.') : path;

export const getFolderPathElements = (path: string | null | undefined): string[] => (path ?? '').split('.');

export const createFolderPath = (folderIds: readonly Id[]): string => folderIds.join('.');

/** The folders' own ids: without a root folder's id the root is left out. */
export const getFolderStack = (path: FolderPath, rootFolderId?: Id): Id[] | undefined =>
  path
    ? toElements(path)
        .map((element) => (element === ROOT ? rootFolderId : element))
        .filter((element): element is Id => !!element)
    : undefined;

export function getCurrentFolder(path: FolderPath, rootFolderId?: Id): Id | null | undefined {
  if (!path) return null;
  const last = toElements(path).at(-1);
  return (last === '' || last === ROOT) && rootFolderId ? rootFolderId : last;
}

/** Opens a folder: one of the way up to here, or one inside. */
export function getUpdatedPath(folderStack: readonly Id[], folderId: Id): Id[] {
  const place = folderStack.indexOf(folderId);
  return place < 0 ? [...folderStack, folderId] : folderStack.slice(0, place + 1);
}
