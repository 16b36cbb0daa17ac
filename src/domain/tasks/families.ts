import type { Id, TaskRecord } from '@/store/records';

/** The parents that stand in the list themselves, by their id. */
export function getTasksParentsMap(tasks: readonly TaskRecord[]): Map<Id, TaskRecord> {
  const wanted = new Set<Id>();
  for (const { task } of tasks) if (task) wanted.add(task);

  const parents = new Map<Id, TaskRecord>();
  if (!wanted.size) return parents;
  for (const task of tasks) if (wanted.has(task.id) && !parents.has(task.id)) parents.set(task.id, task);
  return parents;
}
