import type { Id } from '@/store/records';
import { NotHereYet } from '@/ui/not_here_yet';

// TODO: the task's discussion.
export const TaskComments = (_props: { taskId: Id }) => <NotHereYet text="Comments aren't here yet." />;
