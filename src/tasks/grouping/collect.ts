import { getTasksParentsMap } from '@/domain/tasks/families';
import type { Id, TaskRecord } from '@/store/records';
import type { ViewTaskGroup } from './group';

export type Tasks = readonly TaskRecord[];
export type NewGroup = Omit<ViewTaskGroup, 'tasks'>;

/** What groups have in common that are derived from their tasks. */
export const DERIVED = { dontFetch: true, hideAccessories: true, draggable: false, static: true } as const;

/**
 * Puts each task into the group of its key; a task without a key is in none. A group is made when its first task
 * comes, and stands behind those that are there already.
 */
export function collect(
  tasks: Tasks,
  getKey: (task: TaskRecord) => Id | null | undefined,
  makeGroup: (key: Id, task: TaskRecord) => NewGroup | undefined,
  present: readonly NewGroup[] = [],
): ViewTaskGroup[] {
  const groups = new Map<Id, (NewGroup & { tasks: TaskRecord[] }) | undefined>();
  for (const group of present) groups.set(group.id, { ...group, tasks: [] });
  for (const task of tasks) {
    const key = getKey(task);
    if (!key) continue;
    if (!groups.has(key)) {
      const group = makeGroup(key, task);
      groups.set(key, group && { ...group, tasks: [] });
    }
    groups.get(key)?.tasks.push(task);
  }
  return [...groups.values()].filter((group) => group !== undefined);
}

/** A subtask goes where its parent is. One whose parent isn't on the screen goes by itself. */
export function makeGetOwner(screenTasks: Tasks): (task: TaskRecord) => TaskRecord {
  const parents = getTasksParentsMap(screenTasks);
  return (task) => (task.task && parents.get(task.task)) || task;
}

export const byId = <Item extends { id: Id }>(items: readonly (Item | undefined)[]): Map<Id, Item> =>
  new Map(items.flatMap((item) => (item ? [[item.id, item]] : [])));
