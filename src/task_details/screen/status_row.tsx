import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { alreadyTold } from '@/core/errors';
import { createToast } from '@/core/alerts';
import { taskListSelect } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import { useTheme } from '@/core/theme';
import { useCanUser } from '@/domain/permissions/can_user';
import { useProjectModuleDisabled } from '@/domain/projects/hooks';
import { fetchTask, moveTask, updateTask } from '@/domain/tasks/actions';
import { useIsDependant, useTask } from '@/domain/tasks/hooks';
import type { Id, TaskRecord } from '@/store/records';
import { CheckCircleIcon, DownIcon } from '@/ui/icon';
import { TaskGroupName } from '@/shared/names/task_group_name';
import { ActionItem, RowText } from '@/ui/action_item';

/** The task list that the task is in, and the way into another one, also of another project. */
export function TaskTaskGroup({
  id,
  title = 'Task Group',
  icon,
}: {
  id: Id;
  title?: string;
  icon?: ReactNode;
}) {
  const hint = useTheme()['text-hint-color'];
  const task = useTask(id, true);
  const canMove = useCanUser('moveTask', task?.created_by);
  const [isLocked] = useIsDependant(id);
  const isModuleOff = useProjectModuleDisabled(task?.project, 'task');
  if (!task) return null;

  const isMovable = canMove && !isLocked;
  const choose = () =>
    showModal(
      taskListSelect({
        projectId: task.project,
        taskGroupId: task.task_group,
        title: 'Select Status',
        btnText: 'Submit',
        onSubmit: (target: Target) => void moveToList(task, target),
      }),
    );
  const shownName = isModuleOff ? (
    'N/A'
  ) : task.completed ? (
    'Completed'
  ) : (
    <TaskGroupName id={task.task_group} />
  );
  return (
    <ActionItem
      title={title}
      icon={icon ?? <CheckCircleIcon size={16} color={hint} />}
      onPress={isMovable && choose}
    >
      <RowText>{shownName}</RowText>
      {isMovable && !isModuleOff && !task.completed && !task.archived && (
        <DownIcon size={14} style={styles.arrow} />
      )}
    </ActionItem>
  );
}

interface Target {
  taskGroup: Id;
  project?: Id | null;
}

async function moveToList({ id, task_group, project: from }: TaskRecord, { taskGroup, project }: Target) {
  if (taskGroup === task_group) return;
  const leavesProject = !!project && project !== from;
  if (leavesProject) {
    // People and lists belong to the project that the task leaves.
    void updateTask(id, { project, assignees: [], milestone: null, order: Infinity }, true);
  }
  try {
    await moveTask(id, { type: 'task_group', id: taskGroup });
  } catch {
    // The alert has told. The task is where it was, with its people and its list.
    if (leavesProject) await fetchTask(id).catch(alreadyTold);
    return;
  }
  createToast('success', 'Successfully moved task');
}

const styles = StyleSheet.create({ arrow: { marginLeft: 8 } });
