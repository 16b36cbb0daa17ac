import { ScrollView, StyleSheet, Text } from 'react-native';
import { alreadyTold } from '@/core/errors';
import type { Theme } from '@/core/theme';
import { updateTask } from '@/domain/tasks/actions';
import { useIsDependant } from '@/domain/tasks/hooks';
import type { Id } from '@/store/records';
import { TaskCompleteToggle } from '@/shared/tasks/task_complete_toggle';
import { useIsCramped } from '@/ui/keyboard_room';
import { useStyled } from '@/ui/use_styled';

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    // A whole paragraph as a name leaves room for the task.
    frame: { flexGrow: 0, flexShrink: 0, maxHeight: '40%' },
    bar: {
      flexDirection: 'row',
      alignItems: 'flex-start',
      gap: 6,
      paddingHorizontal: 16,
      paddingVertical: 12,
    },
    name: {
      flex: 1,
      minWidth: 0,
      fontSize: 17,
      lineHeight: 22,
      fontWeight: '600',
      color: theme['text-basic-color'],
    },
    completed: { color: theme['text-hint-color'], textDecorationLine: 'line-through' },
  });

interface TaskSingleTopBarProps {
  id: Id;
  name?: string;
  completed?: boolean;
  projectId?: Id | null;
  isSubtask?: boolean;
}

/** The task's name, and the box that finishes it. */
export function TaskSingleTopBar({ id, name, completed, projectId, isSubtask }: TaskSingleTopBarProps) {
  const styles = useStyled(makeStyles);
  const [, dependantOn] = useIsDependant(id);
  const isCramped = useIsCramped();
  if (isCramped) return null;
  return (
    <ScrollView
      alwaysBounceVertical={false}
      keyboardShouldPersistTaps="handled"
      style={styles.frame}
      contentContainerStyle={styles.bar}
    >
      <TaskCompleteToggle
        taskId={id}
        completed={completed}
        projectId={projectId}
        // It stays with its parent, which has the status.
        selectListDisabled={isSubtask}
        dependantOn={dependantOn}
        onChange={(next, task_group) => {
          updateTask(id, { completed: next, task_group }).catch(alreadyTold);
        }}
      />
      <Text role="heading" style={[styles.name, completed && styles.completed]}>
        {name}
      </Text>
    </ScrollView>
  );
}
