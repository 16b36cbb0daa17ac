export * from './by_date';
export * from './by_field';
export * from './by_people';
export * from './by_record';
export type { TaskProps, ViewTaskGroup } from './group';
export { keepGroups } from './keep';
export * from './personal';
export * from './sort';
