import { useEffect } from 'react';
import { useSelector, useStore } from 'react-redux';
import { isUnasked } from '@/domain/fetch_missing';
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
export function useTaskGroups(projectId: MaybeId, filterHidden?: boolean): QueryLikeResult<TaskGroupRecord> {
  const store = useStore<RootState>();
  const groups = useSelector(({ taskGroups }: RootState) => getTaskGroups(taskGroups.items, projectId));
  const visible = useNonHiddenResources(groups);
  const state = useSelector(({ taskGroups }: RootState) => taskGroups.fetchInfo.project[projectId ?? '']);
  const { promise, resolve } = useReadyPromise();
  useEffect(() => {
    // Asked of the store itself: another component may have begun to fetch since this one was drawn.
    if (projectId && isUnasked(store.getState().taskGroups.fetchInfo.project[projectId]))
      fetchTaskGroups({ projectId }, true).then(resolve, () => undefined); // a failure counts as fetched
    else resolve();
  }, [projectId, state, resolve, store]);
  return { data: filterHidden ? visible : groups, error: undefined, promise, isLoading: !!state?.loading };
}

/** The task list with that id, if the store has it. */
export const useTaskGroup = (taskGroupId: MaybeId): TaskGroupRecord | undefined =>
  useSelector(({ taskGroups }: RootState) => getTaskGroup(taskGroups.items, taskGroupId));
