import type { Id, TaskRecord } from '@/store/records';

interface GroupActionsProps {
  /** of the status, or of the list or milestone */
  id: Id;
  type: 'task_group' | 'milestone';
  projectId?: Id | null;
  name?: string;
  tasks: readonly TaskRecord[];
}

/** The place of a group's menu; the menu itself isn't built yet. */
export function GroupActions(_props: GroupActionsProps) {
  return null;
}
