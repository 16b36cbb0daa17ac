import { useTheme } from '@/core/theme';
import type { Id } from '@/store/records';
import { ActionItem } from '@/ui/action_item';
import { StopwatchIcon } from '@/ui/icon';
import { TimeTrackerCta } from '@/ui/timer';

interface TaskTimeTrackingProps {
  taskId: Id;
  projectId?: Id | null;
}

/** Who has worked on the task, and the user's timer for it. */
export function TaskTimeTracking(task: TaskTimeTrackingProps) {
  const hint = useTheme()['text-hint-color'];
  return (
    <ActionItem title="Time Tracking" icon={<StopwatchIcon size={16} color={hint} />}>
      <TimeTrackerCta {...task} />
    </ActionItem>
  );
}
