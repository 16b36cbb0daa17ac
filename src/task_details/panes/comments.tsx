import type { Id } from '@/store/records';
import { NoEntries } from '@/ui/no_entries';

// TODO: the task's discussion.
export const TaskComments = (_props: { taskId: Id }) => (
  <NoEntries showIcon={false} regularFontSize text="Comments aren't here yet." />
);
