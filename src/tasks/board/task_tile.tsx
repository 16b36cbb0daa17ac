import { Image } from 'expo-image';
import { memo, type ComponentType, type ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { useOpenWhenNamed } from '@/domain/open_when_named';
import { useIsDependant, useTask } from '@/domain/tasks/hooks';
import { hasOwnPlace, isPersonalTask } from '@/domain/tasks/rules';
import type { Id, TaskRecord } from '@/store/records';
import { LabelsList } from '@/shared/labels_list';
import { UserFaces } from '@/shared/people/avatars';
import {
  AttachIcon,
  CommentsIcon,
  ListIcon,
  LockIcon,
  RepeatIcon,
  SubtaskIcon,
  type IconProps,
} from '@/ui/icon';
import { MilestoneName } from '@/shared/names/milestone_name';
import { getLongPressKeys } from '@/ui/long_press_keys';
import { getMoveActions, LIFT_AFTER_MS } from '@/ui/reorderable_list';
import { TaskCompleteToggle } from '@/shared/tasks/task_complete_toggle';
import { useStyled } from '@/ui/use_styled';
import { DueDate, useIsOverdue } from '../due_date';
import { useTaskLabel } from '../task_label';
import { UnreadBubble, useUnreadCount } from './unread_counts';

export interface TaskTileProps {
  id: Id;
  openTaskSingle: (taskId: Id, parentTaskId?: Id | null) => void;
  /** lifts the tile */
  onLongPress?: () => void;
  onPressOut?: () => void;
  isDragging?: boolean;
  /** moves the tile by so many places */
  onMove?: (by: number) => void;
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    tile: {
      minHeight: 60,
      marginBottom: 10,
      padding: 12,
      gap: 8,
      borderWidth: 1,
      borderRadius: 8,
      borderColor: theme['border-basic-color-4'],
      backgroundColor: theme['background-card-color'],
      boxShadow: '0 1px 2px rgba(0, 0, 0, 0.05)',
    },
    pressed: { opacity: 0.7 },
    dragged: {
      borderStyle: 'dashed',
      borderColor: theme['color-primary-500'],
      boxShadow: '0 8px 20px rgba(0, 0, 0, 0.18)',
    },
    dependent: { boxShadow: 'none' },
    tint: {
      ...StyleSheet.absoluteFill,
      borderRadius: 7,
      backgroundColor: theme['color-warning-500'],
      opacity: 0.05,
    },
    head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 4 },
    number: {
      minHeight: 17,
      paddingHorizontal: 5,
      borderWidth: 1,
      borderRadius: 6,
      borderColor: theme['border-basic-color-4'],
      fontSize: 11,
      lineHeight: 16,
      fontWeight: '600',
      color: theme['text-hint-color'],
    },
    nameLine: { flexDirection: 'row', alignItems: 'flex-start' },
    mark: { pointerEvents: 'none' },
    lock: { marginTop: 3, marginRight: 6 },
    lockIcon: { color: theme['color-warning-500'] },
    name: {
      flexShrink: 1,
      minWidth: 0, // or a long word makes all lines as long
      fontSize: 15,
      lineHeight: 20,
      fontWeight: '500',
      color: theme['text-basic-color'],
    },
    completedName: { textDecorationLine: 'line-through', color: theme['text-hint-color'] },
    banner: { height: 150, marginHorizontal: -12 },
    facts: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 10, rowGap: 4 },
    faces: { marginLeft: 'auto' },
    fact: { flexDirection: 'row', alignItems: 'center', gap: 4, maxWidth: '100%' },
    factIcon: { flexShrink: 0 },
    factText: { flexShrink: 1, fontSize: 13, lineHeight: 16, color: theme['text-hint-color'] },
  });

/** A task as a card of the board. It reads its task itself, so that a change redraws no other card. */
export const TaskTile = memo(function TaskTile({ id, ...handlers }: TaskTileProps) {
  const task = useTask(id, true);
  const unread = useUnreadCount(id);
  return task ? <Tile task={task} unread={unread} {...handlers} /> : null;
});

type TileProps = Omit<TaskTileProps, 'id'> & { task: TaskRecord; unread?: number };

// By itself, since the counts change for all tiles at once.
const Tile = memo(function Tile({
  task,
  unread,
  openTaskSingle,
  onLongPress,
  onPressOut,
  isDragging,
  onMove,
}: TileProps) {
  const styles = useStyled(makeStyles);
  const openWhenNamed = useOpenWhenNamed();
  const [isDependent] = useIsDependant(task.id);
  const { id, nice_id, name, labels, completed, banner, due_date } = task;
  const isOverdue = useIsOverdue(due_date, completed);
  const hasNumber = !isPersonalTask(task) && !!nice_id;
  const label = useTaskLabel({
    ...task,
    niceId: hasNumber && nice_id,
    locked: isDependent,
    dueDate: due_date,
    isOverdue,
    unread,
  });
  const isMovable = !isDependent && hasOwnPlace(task);
  const title = <Text style={[styles.name, completed && styles.completedName]}>{name || 'New task'}</Text>;
  return (
    <Pressable
      role="button"
      aria-label={label}
      delayLongPress={LIFT_AFTER_MS}
      onPress={() => openWhenNamed(id, (namedId) => openTaskSingle(namedId, task.task))}
      {...(isMovable && { ...getMoveActions(onMove), ...getLongPressKeys(undefined, onMove) })}
      onLongPress={isMovable ? onLongPress : undefined}
      onPressOut={isDependent ? undefined : onPressOut}
      style={({ pressed }) => [
        styles.tile,
        isDependent && styles.dependent,
        isDragging ? styles.dragged : pressed && styles.pressed,
      ]}
    >
      {isDependent && <View style={styles.tint} />}
      {(hasNumber || !!labels?.length) && (
        <View style={styles.head}>
          {hasNumber && <Text style={styles.number}>{nice_id}</Text>}
          <LabelsList labels={labels} noContainer />
        </View>
      )}
      {completed || isDependent ? (
        <View style={styles.nameLine}>
          {completed && (
            <View style={styles.mark}>
              <TaskCompleteToggle completed />
            </View>
          )}
          {isDependent && <LockIcon size={13} color={styles.lockIcon.color} style={styles.lock} />}
          {title}
        </View>
      ) : (
        title
      )}
      {banner ? (
        <View aria-hidden>
          <Image source={banner} contentFit="cover" style={styles.banner} />
        </View>
      ) : null}
      <Facts task={task} isOverdue={isOverdue} />
      <UnreadBubble count={unread} />
    </Pressable>
  );
});

function Facts({ task, isOverdue }: { task: TaskRecord; isOverdue: boolean }) {
  const styles = useStyled(makeStyles);
  const { milestone, due_date, total_subtasks, completed_subtasks, comments, attachments, rule } = task;
  const { assignees } = task;
  const facts = [
    milestone ? (
      <Fact key="milestone" icon={ListIcon}>
        <MilestoneName id={milestone} />
      </Fact>
    ) : null,
    due_date ? (
      <DueDate key="due" date={due_date} isOverdue={isOverdue} iconSize={12} style={styles.factText} />
    ) : null,
    total_subtasks ? (
      <Fact key="subtasks" icon={SubtaskIcon}>
        {completed_subtasks ?? 0}/{total_subtasks}
      </Fact>
    ) : null,
    comments ? (
      <Fact key="comments" icon={CommentsIcon}>
        {comments}
      </Fact>
    ) : null,
    attachments?.length ? (
      <Fact key="attachments" icon={AttachIcon}>
        {attachments.length}
      </Fact>
    ) : null,
    rule ? <Fact key="rule" icon={RepeatIcon} /> : null,
  ].filter(Boolean);
  if (!facts.length && !assignees?.length) return null;
  return (
    <View style={styles.facts}>
      {facts}
      {assignees?.length ? (
        <View style={styles.faces}>
          <UserFaces users={assignees} maxUsersCount={3} size={20} />
        </View>
      ) : null}
    </View>
  );
}

function Fact({ icon: FactIcon, children }: { icon: ComponentType<IconProps>; children?: ReactNode }) {
  const styles = useStyled(makeStyles);
  return (
    <View style={styles.fact}>
      <FactIcon size={12} color={styles.factText.color} style={styles.factIcon} />
      {children !== undefined && (
        <Text numberOfLines={1} style={styles.factText}>
          {children}
        </Text>
      )}
    </View>
  );
}
