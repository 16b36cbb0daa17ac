import type { Id } from '@/store/records';

// TODO: the tasks that this one is linked to.
export const LinkedTasks = (_props: { taskId: Id }) => null;
