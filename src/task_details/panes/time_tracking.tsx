import { StyleSheet, View } from 'react-native';
import { useTheme } from '@/core/theme';
import type { Id } from '@/store/records';
import { ActionItem } from '@/ui/action_item';
import { StopwatchIcon } from '@/ui/icon';
import { TimeTrackerCta } from '@/shared/tasks/timer';

interface TaskTimeTrackingProps {
  taskId: Id;
  projectId?: Id | null;
}

/** Who has worked on the task, and the user's timer for it. */
export function TaskTimeTracking(task: TaskTimeTrackingProps) {
  const hint = useTheme()['text-hint-color'];
  return (
    <ActionItem title="Time Tracking" icon={<StopwatchIcon size={16} color={hint} />}>
      <View style={styles.timer}>
        <TimeTrackerCta {...task} />
      </View>
    </ActionItem>
  );
}

// Its buttons stand in line with those of the other rows.
const styles = StyleSheet.create({ timer: { flex: 1, flexDirection: 'row', marginRight: -16 } });
