import { Pressable, StyleSheet, Text, View } from 'react-native';
import { alreadyTold } from '@/core/errors';
import type { Theme } from '@/core/theme';
import { getTask } from '@/domain/accessors';
import { NO_ITEMS } from '@/domain/list_selector';
import { useCanUser } from '@/domain/permissions/can_user';
import { linkTasks, unlinkTasks, updateTask } from '@/domain/tasks/actions';
import { useIsDependant, useTask } from '@/domain/tasks/hooks';
import { isSubtaskTask, isTaskThere } from '@/domain/tasks/rules';
import { modalStack, taskSelect, taskSingle } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import type { Id } from '@/store/records';
import { LinkIcon, UnlinkIcon } from '@/ui/icon';
import { IconButton } from '@/ui/icon_button';
import { PlusButton } from '@/ui/plus_button';
import { TaskCompleteToggle } from '@/shared/tasks/task_complete_toggle';
import { useStyled } from '@/ui/use_styled';
import { TaskNiceId } from './nice_id';
import { PaneHead } from './pane_head';

/** The tasks that this one is linked to; each lists the other. */
export function LinkedTasks({ taskId }: { taskId: Id }) {
  const task = useTask(taskId, true);
  const canEdit = useCanUser('editTask', task?.created_by);
  const linkedIds = task?.linked_tasks ?? NO_ITEMS;

  const link = ({ task: otherId }: { task: Id }) => {
    // Somebody else may have linked them while the choice was open.
    if (otherId === taskId || getTask(taskId)?.linked_tasks?.includes(otherId)) return;
    linkTasks(taskId, [otherId]).catch(alreadyTold);
  };
  const choose = () =>
    showModal(taskSelect({ projectId: task?.project, excludedIds: [taskId, ...linkedIds], onSubmit: link }));
  return (
    <View>
      <PaneHead icon={LinkIcon} title="Linked Tasks">
        {canEdit && <PlusButton label="Link a task" onPress={choose} />}
      </PaneHead>
      {linkedIds.map((id) => (
        <LinkedTask
          key={id}
          id={id}
          onUnlink={canEdit ? () => unlinkTasks(taskId, [id]).catch(alreadyTold) : undefined}
        />
      ))}
    </View>
  );
}

const openTask = (taskId: Id) => showModal(modalStack(taskSingle({ taskId, standalone: true })));

/** Draws nothing for a task that the user can't see or that has been removed. */
function LinkedTask({ id, onUnlink }: { id: Id; onUnlink?: () => void }) {
  const styles = useStyled(makeStyles);
  const task = useTask(id);
  const [, dependantOn] = useIsDependant(id);
  if (!isTaskThere(task)) return null;
  const { nice_id, completed, project } = task;
  const name = task.name || 'New task';
  return (
    <View style={styles.row}>
      <TaskCompleteToggle
        taskId={id}
        name={name}
        size="large"
        completed={completed}
        projectId={project}
        selectListDisabled={isSubtaskTask(task)}
        dependantOn={dependantOn}
        onChange={(next, task_group) => {
          updateTask(id, { completed: next, task_group }).catch(alreadyTold);
        }}
      />
      {nice_id && <TaskNiceId niceId={nice_id} />}
      <Pressable
        role="button"
        onPress={() => openTask(id)}
        style={({ pressed }) => [styles.main, pressed && styles.pressed]}
      >
        <Text style={[styles.name, completed && styles.completed]}>{name}</Text>
      </Pressable>
      {onUnlink && (
        <IconButton label={`Unlink ${name}`} onPress={onUnlink}>
          <UnlinkIcon size={16} color={styles.completed.color} />
        </IconButton>
      )}
    </View>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    row: { minHeight: 44, flexDirection: 'row', alignItems: 'center', paddingLeft: 16, gap: 4 },
    main: { flex: 1, minHeight: 44, justifyContent: 'center', paddingHorizontal: 4, paddingVertical: 4 },
    pressed: { opacity: 0.5 },
    name: { fontSize: 16, lineHeight: 20, color: theme['text-basic-color'] },
    completed: { textDecorationLine: 'line-through', color: theme['text-hint-color'] },
  });
