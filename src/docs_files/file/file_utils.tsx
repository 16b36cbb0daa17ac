import type { Id } from '@/store/records';

export interface FileUtilsProps {
  fileId: Id;
}

/** TODO: What can be done to a file as a whole. */
export const FileUtils = (_props: FileUtilsProps) => null;
