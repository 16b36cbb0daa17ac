import type { Id } from '@/store/records';

// TODO: the fields that the team has added to its tasks, under their heading.
export const TaskCustomFields = (_props: { taskId: Id }) => null;
