import type { Id } from '@/store/records';

export interface DocUtilsProps {
  docId: Id;
  pageId?: Id;
  onPageChange?: (pageId: Id) => void;
}

/** TODO: What can be done to a doc as a whole. */
export const DocUtils = (_props: DocUtilsProps) => null;
