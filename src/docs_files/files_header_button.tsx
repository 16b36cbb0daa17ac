import type { Id } from '@/store/records';

export interface FilesHeaderButtonProps {
  projectId?: Id;
  folderId?: Id | null;
  folderStack?: readonly Id[];
}

/** TODO: Adds files and folders to a list of files. */
export const FilesHeaderButton = (_props: FilesHeaderButtonProps) => null;
