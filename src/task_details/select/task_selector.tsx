import { useMemo } from 'react';
import { useSelector } from 'react-redux';
import { NO_ITEMS } from '@/domain/list_selector';
import { makeGetSortedActiveProjectTasks, makeGetTaskGroupOpenTasks } from '@/domain/tasks/selectors';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { ProjectTasksFetcher, useFailedTasks } from '@/tasks/fetchers';
import { ChoiceMenu } from '@/ui/menu';
import type { MenuProps } from '@/shared/project_select';

const getProjectTasks = makeGetSortedActiveProjectTasks();
const getGroupTasks = makeGetTaskGroupOpenTasks();

interface TaskSelectorProps extends MenuProps {
  projectId: Id | null;
  /** offers the tasks of this list alone, with their subtasks */
  taskGroupId: Id | null;
  /** tasks that can't be chosen */
  excludedIds?: readonly Id[];
}

export function TaskSelector({
  projectId,
  taskGroupId,
  excludedIds = NO_ITEMS,
  onSelect,
  provideController,
}: TaskSelectorProps) {
  const tasks = useSelector(({ tasks: { items } }: RootState) =>
    taskGroupId ? getGroupTasks(items, taskGroupId) : getProjectTasks(items, projectId),
  );
  const options = useMemo(
    () =>
      tasks.filter(({ id }) => !excludedIds.includes(id)).map(({ id, name = '' }) => ({ id, text: name })),
    [tasks, excludedIds],
  );
  return (
    <>
      <ProjectTasksFetcher projectId={projectId} />
      <ChoiceMenu
        title="Task"
        options={options}
        progress={useFailedTasks(projectId)}
        provideController={provideController}
        onSelect={onSelect}
      />
    </>
  );
}
