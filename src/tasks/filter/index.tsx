import type {
  CustomFieldRecord,
  Id,
  LabelRecord,
  MilestoneRecord,
  TaskRecord,
  UserRecord,
} from '@/store/records';
import type { TasksScreenType } from '../screen_groups';

export { FilterActionItem } from './action_item';

interface TasksFilterProps {
  /** the screen's tasks before filtering */
  tasks: readonly TaskRecord[];
  screenUsers: readonly UserRecord[];
  milestones: readonly MilestoneRecord[];
  projectId?: Id;
  tasksScreenType: TasksScreenType;
  labels: readonly LabelRecord[];
  userLabels: readonly LabelRecord[];
  customFields: readonly CustomFieldRecord[];
}

/** The conditions of the filter panel. TODO: they are to come; until then the panel holds its actions alone. */
export function TasksFilter(_props: TasksFilterProps) {
  return null;
}
