import { memo, type ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { alreadyTold } from '@/core/errors';
import { selectUsers } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import type { Theme } from '@/core/theme';
import { useCustomField } from '@/domain/custom_fields/hooks';
import { isVisibleTo } from '@/domain/custom_fields/selectors';
import { NO_ITEMS } from '@/domain/list_selector';
import { assignMilestone, unassignMilestone } from '@/domain/milestones/actions';
import { useCanUser } from '@/domain/permissions/can_user';
import { useCurrentUserRoleId } from '@/domain/permissions/provider';
import { useResolvedProjectUsers } from '@/domain/projects/hooks';
import { assignTaskGroup, unassignTaskGroup } from '@/domain/task_groups/actions';
import type { Id, TaskGroupRecord, TaskRecord } from '@/store/records';
import { AvatarBase, UserFaces } from '@/shared/people/avatars';
import { NotificationsBubble } from '@/shared/bubble';
import { CustomFieldIcon } from '@/shared/custom_fields/icon';
import { InviteIcon, RoadmapIcon } from '@/ui/icon';
import { TouchMargin } from '@/ui/touch_margin';
import { useStyled } from '@/ui/use_styled';
import { GroupActions } from './actions';

export interface TaskGroupHeadProps {
  id: Id;
  /** the kind of record that the group stands for; any other group can't be edited */
  type?: 'task_group' | 'milestone';
  projectId?: Id | null;
  name?: string;
  /** a group that can't be edited */
  isStatic?: boolean;
  /** the group of completed tasks */
  isCompletition?: boolean;
  tasks?: readonly TaskRecord[];
  assignees?: readonly Id[];
  milestone?: Id | false | null;
  color?: string | null;
  rollup?: TaskGroupRecord['rollup'];
  notificationsCount?: number;
  /** the title grows to fill the line */
  fullWidth?: boolean;
  onTitlePress?: () => void;
  /** at the end of the line; the same element while nothing changes */
  accessoryRight?: ReactNode;
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    head: {
      flexDirection: 'row',
      alignItems: 'center',
      minHeight: 44,
      // In line with what the tiles below hold; the arrow has room of its own around it.
      paddingLeft: 13,
      borderRadius: 4,
      overflow: 'hidden',
    },
    milestone: { marginRight: 8 },
    hint: { color: theme['text-hint-color'] },
    color: { position: 'absolute', top: 0, left: 0, right: 0, height: 3 },
    assignees: { marginRight: 13 },
    invite: { color: theme['text-primary-color'] },
    heading: { flexShrink: 1 },
    title: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 6 },
    fullWidth: { flexGrow: 1 },
    name: { flexShrink: 1, fontSize: 15, fontWeight: '700', color: theme['text-basic-color'] },
    completed: { color: theme['text-primary-color'] },
    rollup: { flexDirection: 'row', alignItems: 'center', gap: 3 },
    rollupText: { fontSize: 12, fontWeight: '700', color: theme['text-hint-color'] },
    count: {
      minWidth: 20,
      paddingHorizontal: 6,
      borderRadius: 9,
      overflow: 'hidden',
      fontSize: 12,
      lineHeight: 18,
      fontWeight: '700',
      textAlign: 'center',
      color: theme['text-hint-color'],
      backgroundColor: theme['background-basic-color-3'],
    },
  });

const hasSameIds = (one: readonly TaskRecord[] = NO_ITEMS, other: readonly TaskRecord[] = NO_ITEMS) =>
  one === other || (one.length === other.length && one.every(({ id }, index) => id === other[index]?.id));

/** A head counts its tasks and its menu acts on their ids: what changes inside a task doesn't redraw it. */
function showsTheSame(before: TaskGroupHeadProps, after: TaskGroupHeadProps): boolean {
  const names = Object.keys({ ...before, ...after }) as (keyof TaskGroupHeadProps)[];
  return names.every((name) =>
    name === 'tasks' ? hasSameIds(before.tasks, after.tasks) : Object.is(before[name], after[name]),
  );
}

/** The head line of a group of tasks: what it is called, how much it holds, and who looks after it. */
export const TaskGroupHead = memo(function TaskGroupHead({
  id,
  type,
  projectId,
  name,
  isStatic,
  isCompletition,
  tasks = NO_ITEMS,
  assignees = NO_ITEMS,
  milestone,
  color,
  rollup,
  notificationsCount,
  fullWidth,
  onTitlePress,
  accessoryRight,
}: TaskGroupHeadProps) {
  const styles = useStyled(makeStyles);
  const editable = isStatic ? undefined : type;
  return (
    <View style={[styles.head, fullWidth && styles.fullWidth]}>
      {color ? <View style={[styles.color, { backgroundColor: color }]} /> : null}
      {milestone ? <RoadmapIcon size={14} color={styles.hint.color} style={styles.milestone} /> : null}
      {editable && (
        <Assignees id={id} name={name} type={editable} projectId={projectId} assignees={assignees} />
      )}
      <View role="heading" aria-level={2} style={[styles.heading, fullWidth && styles.fullWidth]}>
        <Pressable
          role={onTitlePress && 'button'}
          disabled={!onTitlePress}
          onPress={onTitlePress}
          style={styles.title}
        >
          <Text numberOfLines={2} style={[styles.name, isCompletition && styles.completed]}>
            {name}
          </Text>
          {tasks.length > 0 && (
            <Text style={[styles.count, isCompletition && styles.completed]}>{tasks.length}</Text>
          )}
          {rollup?.fieldId ? <Rollup fieldId={rollup.fieldId} value={rollup.value} /> : null}
          <NotificationsBubble count={notificationsCount} />
        </Pressable>
      </View>
      {editable && <GroupActions id={id} type={editable} projectId={projectId} name={name} tasks={tasks} />}
      {accessoryRight}
    </View>
  );
}, showsTheSame);

/** The total of a custom field, for those who see the field. */
function Rollup({ fieldId, value }: { fieldId: Id; value: unknown }) {
  const styles = useStyled(makeStyles);
  const field = useCustomField(fieldId);
  const roleId = useCurrentUserRoleId();
  if (!field || !isVisibleTo(roleId, field)) return null;
  return (
    <View style={styles.rollup}>
      <CustomFieldIcon id={fieldId} useCurrencySymbol />
      <Text style={styles.rollupText}>{String(value ?? '')}</Text>
    </View>
  );
}

type AssigneesProps = Required<Pick<TaskGroupHeadProps, 'id' | 'type' | 'assignees'>> &
  Pick<TaskGroupHeadProps, 'projectId' | 'name'>;

const ASSIGNING = {
  milestone: { assign: assignMilestone, unassign: unassignMilestone },
  task_group: { assign: assignTaskGroup, unassign: unassignTaskGroup },
};

function Assignees({ id, name, type, projectId, assignees }: AssigneesProps) {
  const styles = useStyled(makeStyles);
  const canEdit = useCanUser('editTaskGroup');
  const projectUsers = useResolvedProjectUsers(projectId);
  const faces = <UserFaces users={assignees} maxUsersCount={2} size={18} />;
  if (!canEdit) return <View style={assignees.length > 0 && styles.assignees}>{faces}</View>;

  const { assign, unassign } = ASSIGNING[type];
  const submit = ({ selected, deselected }: { selected: Id[]; deselected: Id[] }) => {
    // The store shows the change; a refusal has been told.
    if (selected.length) assign(id, selected).catch(alreadyTold);
    if (deselected.length) unassign(id, deselected).catch(alreadyTold);
  };
  return (
    <Pressable
      role="button"
      aria-label={`Manage assignees of ${name}`}
      onPress={() =>
        showModal(
          selectUsers({
            title: 'Manage task list assignees',
            users: projectUsers,
            selected: assignees,
            onSubmit: submit,
          }),
        )
      }
      style={styles.assignees}
    >
      <TouchMargin size={13} />
      {assignees.length ? (
        faces
      ) : (
        <AvatarBase size={18} icon={<InviteIcon size={14} color={styles.invite.color} />} />
      )}
    </Pressable>
  );
}
