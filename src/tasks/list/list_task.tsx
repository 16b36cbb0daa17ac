import { memo } from 'react';
import { createAlert } from '@/core/alerts';
import { alreadyTold } from '@/core/errors';
import { getTask } from '@/domain/accessors';
import { updateTask } from '@/domain/tasks/actions';
import { useIsDependant, useTask } from '@/domain/tasks/hooks';
import type { Id } from '@/store/records';
import { getRowProps } from './row_props';
import { TaskListItem, type TaskListItemProps } from './task_row';

export interface ListTaskProps extends Pick<TaskListItemProps, 'showProjectName' | 'showCommentsCount'> {
  id: Id;
  isFirst: boolean;
  onTaskOpen: NonNullable<TaskListItemProps['onPress']>;
}

/** A row of the list. It reads its task itself, so that a change redraws no other row. */
export const ListTask = memo(function ListTask({ id, isFirst, onTaskOpen, ...look }: ListTaskProps) {
  const task = useTask(id, true);
  const [isDependent] = useIsDependant(id);
  if (!task) return null;
  return (
    <TaskListItem
      {...look}
      {...getRowProps(task)}
      isFirst={isFirst}
      locked={isDependent}
      // A status of its own would tear a subtask from its parent.
      selectListDisabled={!!task.task}
      showNotifications
      fullActions
      openActionsOnLongPress
      onPress={onTaskOpen}
      onComplete={complete}
      onUncomplete={reopen}
      onNameUpdate={rename}
    />
  );
});

/** Short, since the next one to tick off may lie beneath it. */
const TOLD_FOR_MS = 2000;

const withStatus = (taskGroupId: Id | undefined) => (taskGroupId ? { task_group: taskGroupId } : {});

const complete = (id: Id, taskGroupId?: Id) =>
  void updateTask(id, { completed: true, ...withStatus(taskGroupId) }).then(
    () => createAlert('success', 'Task completed.', { duration: TOLD_FOR_MS }),
    alreadyTold,
  );

const reopen = (id: Id, taskGroupId?: Id) =>
  void updateTask(id, { completed: false, ...withStatus(taskGroupId) }).catch(alreadyTold);

function rename(id: Id, typed: string): unknown {
  const name = typed.trim();
  return name && name !== getTask(id)?.name ? updateTask(id, { name }) : undefined;
}
