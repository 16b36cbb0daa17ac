import type { Id } from '@/store/records';

// TODO: the row with the task's timer.
export const TaskTimeTracking = (_props: { taskId: Id; projectId?: Id | null }) => null;
