import { useMemo } from 'react';
import { useSelector } from 'react-redux';
import { makeGetSortedActiveProjectTaskGroups } from '@/domain/task_groups/selectors';
import { fetchTasks } from '@/domain/tasks/actions';
import { makeGetSortedActiveProjectTasks, makeGetTaskGroupOpenTasks } from '@/domain/tasks/selectors';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { TaskGroupsFetcher } from '@/tasks/fetchers';
import { isUnasked, useMissingLists } from '@/tasks/use_missing_lists';
import { ChoiceMenu } from '@/ui/menu';
import type { MenuProps } from './project_select';

const getGroups = makeGetSortedActiveProjectTaskGroups();
const getProjectTasks = makeGetSortedActiveProjectTasks();
const getGroupTasks = makeGetTaskGroupOpenTasks();

interface TaskSelectorProps extends MenuProps {
  projectId: Id | null;
  /** offers the tasks of this list alone, with their subtasks */
  taskGroupId: Id | null;
}

export function TaskSelector({ projectId, taskGroupId, onSelect, provideController }: TaskSelectorProps) {
  const groups = useSelector((state: RootState) => getGroups(state.taskGroups.items, projectId));
  const tasks = useSelector(({ tasks: { items } }: RootState) =>
    taskGroupId ? getGroupTasks(items, taskGroupId) : getProjectTasks(items, projectId),
  );
  const wantedGroups = taskGroupId ? [taskGroupId] : groups.map(({ id }) => id);
  return (
    <>
      {!taskGroupId && <TaskGroupsFetcher projectId={projectId} />}
      {wantedGroups.map((id) => (
        <TaskGroupTasksFetcher key={id} id={id} />
      ))}
      <ChoiceMenu
        title="Task"
        options={tasks.map(({ id, name = '' }) => ({ id, text: name }))}
        provideController={provideController}
        onSelect={onSelect}
      />
    </>
  );
}

const fetchOpenTasks = ([taskGroupId]: readonly Id[]) =>
  fetchTasks({ taskGroupId, includeSubtasks: true, completed: false }, true);

/** Draws nothing. */
function TaskGroupTasksFetcher({ id }: { id: Id }) {
  const getMissing = useMemo(
    () => (state: RootState) => (isUnasked(state.tasks.fetchInfo.taskGroup?.[id]) ? [id] : []),
    [id],
  );
  useMissingLists(getMissing, fetchOpenTasks);
  return null;
}
