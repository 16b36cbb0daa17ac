import type { Id } from '@/store/records';

interface TaskAttachedFilesProps {
  taskId: Id;
  openFilePreview: (fileId: Id) => void;
}

// TODO: the task's files, docs and embedded page.
export const TaskAttachedFiles = (_props: TaskAttachedFilesProps) => null;
