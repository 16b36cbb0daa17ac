// What holds for single tasks, for screens to import from one place. What selectors need of it they import from
// the files themselves: `limits` and `moves` reach the store, which is made with the selectors.
export * from '@/domain/tasks/board';
export * from '@/domain/tasks/dates';
export { getTasksParentsMap } from '@/domain/tasks/families';
export * from '@/domain/tasks/filter';
export * from '@/domain/tasks/kinds';
export * from '@/domain/tasks/limits';
export * from '@/domain/tasks/moves';
export * from '@/domain/tasks/span';
