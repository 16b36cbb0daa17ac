import { DERIVED, type Tasks } from './collect';
import type { ViewTaskGroup } from './group';

/** The user's own to-dos, open and completed. */
export const getPersonalTaskGroup = (tasks: Tasks, name: string): ViewTaskGroup => ({
  ...DERIVED,
  id: 'personal',
  name,
  tasks: tasks.filter((task) => !task.loading && !task.removed && !task.task_group && !task.task),
});
