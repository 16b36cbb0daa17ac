import { memo, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useTheme, type Theme } from '@/core/theme';
import { useMayComplete } from '@/domain/permissions/may_complete';
import { useTask, type DependencyLock } from '@/domain/tasks/hooks';
import type { Id } from '@/store/records';
import { Checkbox } from '@/ui/checkbox';
import { LockIcon } from '@/ui/icon';
import { MilestoneName } from '../names/milestone_name';
import { ModalMain } from '@/ui/modal_main';
import { SheetOverlay } from '@/ui/sheet_overlay';
import { TaskGroupSelect } from './task_group_select';
import { TaskName } from '../names/task_name';
import { useLateMenu } from '@/ui/use_late_menu';
import { useStyled } from '@/ui/use_styled';

type Blocker = NonNullable<DependencyLock[1]>;

export interface TaskCompleteToggleProps {
  /** shuts the toggle for those who may not finish that task */
  taskId?: Id;
  /** of the task, where it isn't the only one */
  name?: string;
  completed?: boolean;
  disabled?: boolean;
  /** shows a lock and takes no change */
  locked?: boolean;
  /** what the task waits for; it locks the toggle too, and a tap tells why */
  dependantOn?: Blocker | null;
  /** a finished task of a project comes back into a task list that the user chooses */
  projectId?: Id | null;
  selectListDisabled?: boolean;
  size?: string;
  onChange?: (completed: boolean, taskGroupId?: Id) => void;
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    toggle: { marginRight: 6 },
    lockedToggle: { marginRight: 10 },
    lock: {
      position: 'absolute',
      right: -5,
      bottom: -5,
      padding: 1,
      borderRadius: 4,
      backgroundColor: theme['background-basic-color-1'],
      pointerEvents: 'none',
    },
    reason: { fontSize: 16, color: theme['text-basic-color'] },
  });

function Reason({ type, id, onClosed }: Blocker & { onClosed: () => void }) {
  const styles = useStyled(makeStyles);
  const Name = type === 'milestone' ? MilestoneName : TaskName;
  return (
    <SheetOverlay title="This task can’t be completed yet" onClosed={onClosed}>
      <ModalMain>
        <Text style={styles.reason}>
          Dependent on {type}
          {'\u00a0'}
          <Name id={id} />
        </Text>
      </ModalMain>
    </SheetOverlay>
  );
}

/** The checkbox that finishes a task or opens it again. */
export const TaskCompleteToggle = memo(function TaskCompleteToggle({
  taskId,
  name,
  completed = false,
  disabled,
  locked,
  dependantOn,
  projectId,
  selectListDisabled,
  onChange,
}: TaskCompleteToggleProps) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  const menu = useLateMenu();
  const [explaining, setExplaining] = useState(false);
  const task = useTask(taskId, true);
  const mayComplete = useMayComplete();
  const isShut = disabled || (!!task && !mayComplete(task));
  const hasLock = locked || !!dependantOn;

  const change = (next: boolean) => {
    if (!completed || !projectId || selectListDisabled) onChange?.(next);
    else menu.show();
  };
  const checkbox = (
    <>
      <Checkbox
        checked={completed}
        disabled={isShut || hasLock}
        label={name ? `Mark task complete: ${name}` : 'Mark task complete'}
        onChange={change}
      />
      {hasLock && (
        <View style={styles.lock}>
          <LockIcon size={12} color={theme['text-hint-color']} />
        </View>
      )}
    </>
  );
  const style = hasLock ? styles.lockedToggle : styles.toggle;
  if (dependantOn && !isShut && !locked)
    return (
      <Pressable
        role="button"
        aria-label={`Dependent on ${dependantOn.type}`}
        onPress={() => setExplaining(true)}
        style={style}
      >
        {checkbox}
        {explaining && <Reason {...dependantOn} onClosed={() => setExplaining(false)} />}
      </Pressable>
    );
  return (
    <View style={style}>
      {checkbox}
      {/* A board shows hundreds of tasks: the menu, which asks for the project's lists, comes with the first tap. */}
      {menu.isThere && completed && projectId && (
        <TaskGroupSelect
          projectId={projectId}
          onSelect={({ id }) => onChange?.(false, id)}
          provideController={menu.provideController}
        />
      )}
    </View>
  );
});
