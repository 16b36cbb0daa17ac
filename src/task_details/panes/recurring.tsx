import type { Id } from '@/store/records';

// TODO: the row that says how often the task comes back, and opens the editor of its rule.
export const TaskRecurring = (_props: { taskId: Id }) => null;
