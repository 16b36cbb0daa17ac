import type { Id } from '@/store/records';

// TODO: the checklists of a subtask.
export const TaskChecklists = (_props: { taskId: Id }) => null;
