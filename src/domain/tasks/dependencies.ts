import type { Id, TaskRecord } from '@/store/records';

/** The ids of the tasks that wait for that one, also through others. If it waited for one of them, none could be done. */
export function findWaiting(tasks: readonly TaskRecord[], taskId: Id): Set<Id> {
  const waiting = new Set<Id>();
  const dependencies = new Map(tasks.map(({ id, dependency }) => [id, dependency]));
  for (const { id } of tasks) {
    const passed = new Set<Id>([id]);
    let next = dependencies.get(id);
    while (next && next !== taskId && !passed.has(next)) {
      passed.add(next);
      next = dependencies.get(next);
    }
    if (next === taskId) waiting.add(id);
  }
  return waiting;
}
