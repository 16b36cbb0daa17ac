import { memo, useRef, useState } from 'react';
import {
  Pressable,
  StyleSheet,
  Text,
  View,
  type AccessibilityActionEvent,
  type StyleProp,
  type TextStyle,
  type ViewStyle,
} from 'react-native';
import { useTheme, type Theme } from '@/core/theme';
import { getRowKey, isTempId } from '@/core/utils';
import { useIsOverdue } from '../due_date';
import { useTaskLabel } from '../task_label';
import { useOpenWhenNamed } from '@/domain/open_when_named';
import { openUrl } from '@/domain/path_navigator';
import type { Id, TaskRecord } from '@/store/records';
import { NotificationsBubble } from '@/shared/bubble';
import { UserFaces } from '@/shared/people/avatars';
import { MoreVerticalIcon } from '@/ui/icon';
import { IconButton } from '@/ui/icon_button';
import { LinkifiedText } from '@/ui/linkified_text';
import { Menu, type MenuController } from '@/ui/menu';
import { getLongPressKeys } from '@/ui/long_press_keys';
import { getMoveActions, LIFT_AFTER_MS, type RowHandle } from '@/ui/reorderable_list';
import { TaskCompleteToggle } from '@/shared/tasks/task_complete_toggle';
import { TextField } from '@/ui/text_field';
import { useController, type ProvideController } from '@/ui/use_controller';
import { useEndOfEdit } from '@/ui/use_end_of_edit';
import { useStyled } from '@/ui/use_styled';
import { hasNumber, TaskFacts } from './task_facts';
import { TaskMenu, type TaskMenuRequest, useRowInMenu } from './task_menu';
import { useTaskUnreadCount } from './unread_counts';
import { useNameEdit } from './use_name_edit';

export interface TaskRowController {
  /** begins to change the name where it stands */
  edit: () => void;
}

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
  /** is being dragged */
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
  provideController?: ProvideController<TaskRowController>;
  onPress?: (id: Id, task?: Id | null) => void;
  onLongPress?: (id: Id) => void;
  /** moves the row by so many places, for those who can't drag */
  onMove?: RowHandle['onMove'];
  onPressOut?: () => void;
  onMorePress?: (id: Id) => void;
  /** in place of the task's screen, from the menu */
  onOpen?: (id: Id) => void;
  /** in place of the field in the row */
  onEdit?: (item: { id: Id; name: string }) => void;
  /** gets the typed name, changed or not; a promise that it returns tells whether it has been saved */
  onNameUpdate?: (id: Id, name: string) => unknown;
  onComplete?: (id: Id, taskGroupId?: Id) => void;
  onUncomplete?: (id: Id, taskGroupId?: Id) => void;
  /** of a checklist's item */
  onDelete?: () => void;
}

/**
 * A task, or an item of a checklist, as a row. It shows what it is given. What is changed through its menu goes to the
 * service from there.
 */
export const TaskListItem = memo(function TaskListItem(props: TaskListItemProps) {
  const { id = '', showNotifications } = props;
  const unread = useTaskUnreadCount(id);
  // Lists use their rows again for other tasks: what was begun in one must not go on in the next.
  return <Row key={getRowKey(id)} {...props} unread={showNotifications ? unread : undefined} />;
});

// By itself, since the counts change for all rows at once.
const Row = memo(function Row(props: TaskListItemProps & { unread?: number }) {
  const { id = '', task, name = '', completed, projectId, locked, isFirst, dragging, users, unread } = props;
  const { onPress, onLongPress, onMorePress, onComplete, onUncomplete } = props;
  const styles = useStyled(makeStyles);
  const isNew = isTempId(id);
  const { edit, ...nameEdit } = useNameEdit(id, name, props.onNameUpdate);
  // A refused name stands open by itself: it must not keep the user on the screen.
  const { next, endByKey } = useEndOfEdit(!!edit && !edit.isRefused, nameEdit.end);
  const beginEdit = () => {
    if (props.editDisabled) return;
    if (props.onEdit) props.onEdit({ id, name });
    else nameEdit.begin();
  };
  useController(props.provideController, { edit: beginEdit });
  const menu = useMenu(props, beginEdit);
  const isOverdue = useIsOverdue(props.dueDate, completed);
  // The faces stand beside what can be pressed, each with its name.
  const label = useTaskLabel({
    name,
    niceId: hasNumber(props) && props.niceId,
    completed,
    locked,
    dueDate: !completed && props.dueDate,
    isOverdue,
    labels: props.labels,
    comments: (props.showCommentsCount ?? true) && props.comments,
    unread,
  });

  const openWhenNamed = useOpenWhenNamed();
  const press = () => {
    if (onPress) openWhenNamed(id, (namedId) => onPress(namedId, task));
    else if (props.openActionsOnPress && !isNew) menu.open();
  };
  const showMenu = props.openActionsOnLongPress && !isNew ? menu.open : undefined;
  const longPress = () => {
    onLongPress?.(id);
    showMenu?.();
  };
  return (
    <View
      style={[
        styles.row,
        isFirst && styles.first,
        completed && styles.completed,
        dragging && styles.dragging,
        props.containerStyle,
      ]}
    >
      <TaskCompleteToggle
        taskId={id}
        name={name}
        completed={completed}
        locked={locked}
        projectId={projectId}
        selectListDisabled={props.selectListDisabled}
        onChange={(next, taskGroupId) => (next ? onComplete : onUncomplete)?.(id, taskGroupId)}
      />
      {edit ? (
        <NameField {...edit} onChangeText={nameEdit.type} onBlur={nameEdit.end} onSubmit={endByKey} />
      ) : (
        <>
          <Pressable
            ref={next}
            role="button"
            aria-label={label}
            onPress={press}
            onLongPress={onLongPress || showMenu ? longPress : undefined}
            onPressOut={props.onPressOut}
            delayLongPress={LIFT_AFTER_MS}
            {...withoutLongPress(showMenu, props.onMove)}
            style={({ pressed }) => [styles.main, pressed && styles.pressed]}
          >
            <View style={styles.nameLine}>
              <LinkifiedText
                style={[styles.name, completed && styles.completedName]}
                linkStyle={styles.link}
                onLinkPress={props.editDisabled ? undefined : (url) => void openUrl(url)}
              >
                {name}
              </LinkifiedText>
              <NotificationsBubble count={unread} />
            </View>
            <TaskFacts {...props} isOverdue={isOverdue} />
          </Pressable>
          {users && <UserFaces users={users} maxUsersCount={2} size={20} />}
          {onMorePress && (
            <IconButton label={`More about ${name}`} onPress={() => onMorePress(id)} style={styles.more}>
              <MoreVerticalIcon size={16} color={styles.moreIcon.color} />
            </IconButton>
          )}
        </>
      )}
      {menu.element}
    </View>
  );
});

/** The menu of the list around the row, or one of the row's own, which comes when it is first asked for. */
function useMenu(props: TaskListItemProps, onEdit: () => void) {
  const { id = '', name = '', isChecklistItem, fullActions, onOpen, onDelete } = props;
  const shared = useRowInMenu(id, onEdit);
  const [request, setRequest] = useState<TaskMenuRequest>();
  const itemMenu = useRef<MenuController>(null);
  if (isChecklistItem) {
    const element = (
      <Menu
        title={name}
        provideController={itemMenu}
        entries={[
          { id: 'edit', text: 'Edit Name', onPress: onEdit },
          { id: 'delete', text: 'Delete', destructive: true, onPress: () => onDelete?.() },
        ]}
      />
    );
    return { element, open: () => itemMenu.current?.show() };
  }
  return {
    element: request && <TaskMenu request={request} />,
    open: () => (shared ? shared.open : setRequest)({ id, isFull: fullActions, onOpen, onEdit }),
  };
}

/** What a long press leads to, for screen readers and, in a browser, the keyboard. */
function withoutLongPress(openMenu: (() => void) | undefined, onMove: RowHandle['onMove']) {
  const moves = getMoveActions(onMove);
  const keys = getLongPressKeys(openMenu, onMove);
  if (!openMenu) return { ...moves, ...keys };
  return {
    accessibilityActions: [{ name: 'longpress', label: 'Task menu' }, ...(moves?.accessibilityActions ?? [])],
    onAccessibilityAction: (event: AccessibilityActionEvent) =>
      event.nativeEvent.actionName === 'longpress' ? openMenu() : moves?.onAccessibilityAction(event),
    ...keys,
  };
}

interface NameFieldProps {
  text: string;
  isRefused?: boolean;
  onChangeText: (text: string) => void;
  onBlur: () => void;
  onSubmit: () => void;
}

function NameField({ text, isRefused, onChangeText, onBlur, onSubmit }: NameFieldProps) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  return (
    <View style={styles.main}>
      <TextField
        size="small"
        multiline
        aria-label="Name"
        value={text}
        // What comes back after a refusal must not open the keyboard.
        autoFocus={!isRefused}
        autoCorrect={false}
        autoCapitalize="none"
        placeholderTextColor={theme['text-hint-color']}
        // Browsers leave the field with the return key only when both are given.
        blurOnSubmit
        onSubmitEditing={onSubmit}
        onChangeText={onChangeText}
        onBlur={onBlur}
        textStyle={styles.field}
      />
      {isRefused && <Text style={styles.refused}>Not saved yet</Text>}
    </View>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      minHeight: 50,
      paddingHorizontal: 16,
      borderTopWidth: StyleSheet.hairlineWidth,
      borderColor: theme['border-basic-color-5'],
      backgroundColor: theme['background-basic-color-1'],
    },
    first: { borderTopWidth: 0 },
    completed: { backgroundColor: theme['background-basic-color-4'] },
    dragging: { borderTopWidth: 1, borderBottomWidth: 1 },
    // The space to its left belongs to the checkbox.
    main: {
      flex: 1,
      minHeight: 44,
      justifyContent: 'center',
      gap: 2,
      paddingVertical: 6,
      marginLeft: 6,
      marginRight: 6,
    },
    pressed: { opacity: 0.6 },
    nameLine: { flexDirection: 'row', alignItems: 'center', gap: 6 },
    name: { flexShrink: 1, minWidth: 0, fontSize: 16, color: theme['text-basic-color'] },
    completedName: { textDecorationLine: 'line-through' },
    link: { fontSize: 14 },
    more: { marginRight: -14 },
    moreIcon: { color: theme['text-hint-color'] },
    // Browsers let a field grow with its text only on demand, phones always.
    field: { minHeight: 38, paddingVertical: 8, lineHeight: 20, fieldSizing: 'content' } as TextStyle,
    refused: { fontSize: 13, color: theme['text-danger-color'] },
  });
