import { Pressable, StyleSheet, Text, View, type StyleProp, type ViewStyle } from 'react-native';
import type { Theme } from '@/core/theme';
import type { Id, TaskRecord } from '@/store/records';
import type { MenuController } from '@/ui/menu';
import { getMoveActions, LIFT_AFTER_MS, type RowHandle } from '@/ui/reorderable_list';
import { TaskCompleteToggle } from '@/ui/task_complete_toggle';
import type { ProvideController } from '@/ui/use_controller';
import { useStyled } from '@/ui/use_styled';

export interface TaskListItemProps {
  /** of the task, or of the checklist item */
  id?: Id;
  /** the parent, on the row of a subtask */
  task?: Id | null;
  name?: string;
  completed?: boolean;
  completedBy?: Id | null;
  completedOn?: TaskRecord['completed_on'];
  dueDate?: TaskRecord['due_date'];
  niceId?: string;
  taskGroup?: Id | null;
  labels?: readonly Id[];
  /** the roles that don't see the task */
  hidden?: readonly Id[];
  comments?: number;
  rule?: Id | null;
  projectId?: Id | null;
  /** who does it */
  users?: readonly Id[];
  /** waits for another task */
  locked?: boolean;
  /** opening it again asks for no status */
  selectListDisabled?: boolean;
  /** stands at the top of its block */
  isFirst?: boolean;
  dragging?: boolean;
  containerStyle?: StyleProp<ViewStyle>;
  showNotifications?: boolean;
  showProjectName?: boolean;
  showTaskGroupName?: boolean;
  showCommentsCount?: boolean;
  withCommentNotification?: boolean;
  editDisabled?: boolean;
  /** the menu offers everything that can be done to a task */
  fullActions?: boolean;
  /** the menu is that of a checklist's item */
  isChecklistItem?: boolean;
  openActionsOnPress?: boolean;
  openActionsOnLongPress?: boolean;
  provideController?: ProvideController<MenuController>;
  onPress?: (id: Id, task?: Id | null) => void;
  onLongPress?: (id: Id) => void;
  /** moves the row by so many places, for those who can't drag */
  onMove?: RowHandle['onMove'];
  onPressOut?: () => void;
  onMorePress?: (id: Id) => void;
  onOpen?: (id: Id) => void;
  onEdit?: (item: { id: Id; name: string }) => void;
  onNameUpdate?: (id: Id, name: string) => void;
  onComplete?: (id: Id, taskGroupId?: Id) => void;
  onUncomplete?: (id: Id, taskGroupId?: Id) => void;
}

/** TODO: all but the name and the box. A task, or an item of a checklist, as a row. */
export function TaskListItem({
  id = '',
  task,
  name = '',
  completed,
  projectId,
  locked,
  selectListDisabled,
  isFirst,
  containerStyle,
  onPress,
  onLongPress,
  onMove,
  onComplete,
  onUncomplete,
}: TaskListItemProps) {
  const styles = useStyled(makeStyles);
  return (
    <View style={[styles.row, isFirst && styles.first, containerStyle]}>
      <TaskCompleteToggle
        completed={completed}
        locked={locked}
        projectId={projectId}
        selectListDisabled={selectListDisabled}
        onChange={(next, taskGroupId) => (next ? onComplete : onUncomplete)?.(id, taskGroupId)}
      />
      <Pressable
        role="button"
        aria-label={name}
        onPress={() => onPress?.(id, task)}
        delayLongPress={LIFT_AFTER_MS}
        onLongPress={() => onLongPress?.(id)}
        {...getMoveActions(onMove)}
        style={styles.main}
      >
        <Text style={styles.name}>{name}</Text>
      </Pressable>
    </View>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      minHeight: 48,
      paddingHorizontal: 16,
      borderTopWidth: StyleSheet.hairlineWidth,
      borderColor: theme['border-basic-color-5'],
    },
    first: { borderTopWidth: 0 },
    main: { flex: 1, minHeight: 44, justifyContent: 'center' },
    name: { fontSize: 16, color: theme['text-basic-color'] },
  });
