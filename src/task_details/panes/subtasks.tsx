import type { Id } from '@/store/records';
import { NoEntries } from '@/ui/no_entries';

interface SubtasksProps {
  /** the parent task */
  taskId: Id;
  projectId?: Id | null;
  isPersonal?: boolean;
  onSubtaskOpen: (subtaskId: Id) => void;
}

// TODO: the task's subtasks, to tick off, to sort and to add to.
export const Subtasks = (_props: SubtasksProps) => (
  <NoEntries showIcon={false} regularFontSize text="Subtasks aren't here yet." />
);
