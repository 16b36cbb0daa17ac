import { useEffect } from 'react';
import { useSelector } from 'react-redux';
import { useFetchedList, useFetchedRecord } from '@/domain/fetch_missing';
import type { ListProgress } from '@/store/shapes';
import { useNonHiddenResources } from '@/domain/hidden_resources';
import { fetchMilestone, fetchMilestones } from '@/domain/milestones/actions';
import {
  makeGetMilestone,
  makeGetSortedActiveProjectListsAndMilestones,
  makeGetSortedActiveProjectMilestones,
} from '@/domain/milestones/selectors';
import { type QueryLikeResult, useReadyPromise } from '@/domain/query_like';
import type { Id, MilestoneRecord } from '@/store/records';
import type { RootState } from '@/store/root_reducer';

const getMilestone = makeGetMilestone();
const getMilestones = makeGetSortedActiveProjectMilestones();
const getListsAndMilestones = makeGetSortedActiveProjectListsAndMilestones();

const findMilestone = ({ milestones }: RootState, id: Id) => getMilestone(milestones.items, id);

/** The milestone or list with that id; fetched when it is missing. */
export const useMilestone = (milestoneId: Id | null | undefined, skipFetch?: boolean) =>
  useFetchedRecord(milestoneId, findMilestone, fetchMilestone, skipFetch);

/** The project's milestones, with `withLists` its lists too; with `filterHidden` only what the user's role sees. */
export function useMilestones(
  projectId: Id | null | undefined,
  withLists?: boolean,
  filterHidden?: boolean,
): QueryLikeResult<MilestoneRecord> & { progress: ListProgress } {
  const milestones = useSelector((state: RootState) =>
    (withLists ? getListsAndMilestones : getMilestones)(state.milestones.items, projectId),
  );
  const visible = useNonHiddenResources(milestones);

  const progress = useFetchedList(
    ({ milestones: { fetchInfo } }) => (projectId ? fetchInfo.project[projectId] : false),
    () => fetchMilestones({ projectId: projectId! }),
  );
  const isLoading = !!projectId && progress.status === 'loading';
  const { promise, resolve } = useReadyPromise();
  useEffect(() => {
    if (!isLoading) resolve();
  }, [isLoading, resolve]);

  return { data: filterHidden ? visible : milestones, error: undefined, promise, isLoading, progress };
}
