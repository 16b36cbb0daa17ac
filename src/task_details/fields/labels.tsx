import type { Id } from '@/store/records';

interface TaskLabelsProps {
  id: Id;
  /** draws nothing for those who can't add the first one */
  hideIfEmpty?: boolean;
  titleEnabled?: boolean;
  iconEnabled?: boolean;
}

// TODO: the task's tags, and the picker that changes them.
export const TaskLabels = (_props: TaskLabelsProps) => null;
