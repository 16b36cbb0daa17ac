import type { Id } from '@/store/records';
import { NotHereYet } from '@/ui/not_here_yet';

interface SubtasksProps {
  /** the parent task */
  taskId: Id;
  projectId?: Id | null;
  isPersonal?: boolean;
  onSubtaskOpen: (subtaskId: Id) => void;
}

// TODO: the task's subtasks, to tick off, to sort and to add to.
export const Subtasks = (_props: SubtasksProps) => <NotHereYet text="Subtasks aren't here yet." />;
