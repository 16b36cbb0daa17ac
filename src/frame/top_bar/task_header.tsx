import { Pressable, StyleSheet, Text, type StyleProp, type TextStyle } from 'react-native';
import { alreadyTold } from '@/core/errors';
import { useTheme } from '@/core/theme';
import { copyToClipboard } from '@/core/utils';
import { updateTask } from '@/domain/tasks/actions';
import { useIsDependant, useTask } from '@/domain/tasks/hooks';
import { isPersonalTask, isSubtaskTask, isTaskThere } from '@/domain/tasks/rules';
import type { Id } from '@/store/records';
import { TaskCompleteToggle } from '@/shared/tasks/task_complete_toggle';
import { TopBarButtons } from '@/ui/top_bar_buttons';

interface TaskHeaderProps {
  /** the task's id or nice id */
  id: Id;
  textStyle?: StyleProp<TextStyle>;
  numberOfLines?: number;
  maxFontSizeMultiplier?: number;
}

/** The title of a task's screen: the task's number, which a tap copies. */
export function TaskHeader({ id, textStyle, ...title }: TaskHeaderProps) {
  const color = useTheme()['text-basic-color'];
  const task = useTask(id, true);
  const number = isPersonalTask(task) ? undefined : task?.nice_id;
  // The parts of a personal task have no number either.
  const isPersonal =
    isPersonalTask(task) || (isTaskThere(task) && isSubtaskTask(task) && !number && !task.project);
  return (
    <Pressable
      role={number ? 'button' : undefined}
      aria-label={number && `Copy ${number}`}
      disabled={!number}
      onPress={() => number && copyToClipboard(number)}
      style={styles.title}
    >
      <Text style={[{ color }, textStyle]} {...title}>
        {isPersonal ? 'Personal Task' : number}
      </Text>
    </Pressable>
  );
}

/** Finishes the task of the screen, or opens it again. */
export function TaskCompleteButton({ id }: { id: Id }) {
  const task = useTask(id, true);
  const [, dependantOn] = useIsDependant(task?.id);
  if (!task) return null;
  return (
    <TopBarButtons>
      <TaskCompleteToggle
        taskId={task.id}
        size="large"
        completed={task.completed}
        projectId={task.project}
        selectListDisabled={isSubtaskTask(task)}
        dependantOn={dependantOn}
        onChange={(completed, task_group) => {
          const changes = task_group ? { completed, task_group } : { completed };
          updateTask(task.id, changes).catch(alreadyTold);
        }}
      />
    </TopBarButtons>
  );
}

const styles = StyleSheet.create({
  title: { flex: 1, minHeight: 44, flexDirection: 'row', alignItems: 'center' },
});
