import type { TaskProps } from '@/navigation/layouts';
import type { Id, TaskGroupRecord, TaskRecord } from '@/store/records';

export type { TaskProps };

/** A column of the board, or a section of the list. */
export interface ViewTaskGroup {
  /** a status, a list, a project, a member …, or the name of a group that stands for no record: "overdue" */
  id: Id;
  name: string;
  tasks: readonly TaskRecord[];
  /** what a task created in the group starts with */
  defaultTaskProps?: TaskProps;
  /** what a task takes on that is dragged within a group without `groupType` */
  taskProps?: TaskProps;
  /** not a record of its own: no task is added to it on the board */
  static?: boolean;
  draggable?: boolean;
  dontFetch?: boolean;
  hideAccessories?: boolean;
  /** the kind of record that the group stands for, and whose order its tasks have */
  groupType?: 'task_group' | 'milestone';
  order?: number;
  color?: string | null;
  rollup?: TaskGroupRecord['rollup'];
  assignees?: Id[];
  hidden?: Id[];
  project?: Id | null;
  /** false for a plain list */
  milestone?: Id | false;
  /** it stands for one of the built-in tags */
  defaultLabel?: boolean;
}
