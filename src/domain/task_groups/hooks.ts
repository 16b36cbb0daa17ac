import { useEffect } from 'react';
import { useSelector } from 'react-redux';
import { useFetchedList } from '@/domain/fetch_missing';
import type { ListProgress } from '@/store/shapes';
import { useNonHiddenResources } from '@/domain/hidden_resources';
import { type QueryLikeResult, useReadyPromise } from '@/domain/query_like';
import { fetchTaskGroups } from '@/domain/task_groups/actions';
import { makeGetSortedActiveProjectTaskGroups, makeGetTaskGroup } from '@/domain/task_groups/selectors';
import type { Id, TaskGroupRecord } from '@/store/records';
import type { RootState } from '@/store/root_reducer';

type MaybeId = Id | null | undefined;

const getTaskGroup = makeGetTaskGroup();
const getTaskGroups = makeGetSortedActiveProjectTaskGroups();

/** The project's task lists in their order; with `filterHidden` only what the user's role sees. */
export function useTaskGroups(
  projectId: MaybeId,
  filterHidden?: boolean,
): QueryLikeResult<TaskGroupRecord> & { progress: ListProgress } {
  const groups = useSelector(({ taskGroups }: RootState) => getTaskGroups(taskGroups.items, projectId));
  const visible = useNonHiddenResources(groups);
  const progress = useFetchedList(
    ({ taskGroups }) => (projectId ? taskGroups.fetchInfo.project[projectId] : false),
    () => fetchTaskGroups({ projectId: projectId! }),
  );
  const isLoading = !!projectId && progress.status === 'loading';
  const { promise, resolve } = useReadyPromise();
  useEffect(() => {
    if (!isLoading) resolve();
  }, [isLoading, resolve]);
  return { data: filterHidden ? visible : groups, error: undefined, promise, isLoading, progress };
}

/** The task list with that id, if the store has it. */
export const useTaskGroup = (taskGroupId: MaybeId): TaskGroupRecord | undefined =>
  useSelector(({ taskGroups }: RootState) => getTaskGroup(taskGroups.items, taskGroupId));
