export type { TaskGroupsProps, TaskProps, ViewTaskGroup } from './group';
