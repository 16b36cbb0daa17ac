import { StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { useIsDependant } from '@/domain/tasks/hooks';
import type { Id } from '@/store/records';
import { MilestoneName } from '@/shared/names/milestone_name';
import { TaskName } from '@/shared/names/task_name';
import { useStyled } from '@/ui/use_styled';

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    banner: { paddingHorizontal: 16, paddingVertical: 8 },
    tint: { ...StyleSheet.absoluteFill, backgroundColor: theme['color-warning-500'], opacity: 0.08 },
    text: { fontSize: 14, lineHeight: 20, color: theme['text-basic-color'] },
    name: { fontWeight: '600' },
  });

/** Says what the task waits for, if it does. */
export function TaskDep({ id }: { id: Id }) {
  const styles = useStyled(makeStyles);
  const [, blocker] = useIsDependant(id);
  if (!blocker) return null;
  const Name = blocker.type === 'milestone' ? MilestoneName : TaskName;
  return (
    <View style={styles.banner}>
      <View style={styles.tint} />
      <Text style={styles.text}>
        {`This task is dependent on ${blocker.type}\u00a0`}
        <Text style={styles.name}>
          <Name id={blocker.id} />
        </Text>
        {"\u00a0and can't be completed.\u00a0"}
      </Text>
    </View>
  );
}
