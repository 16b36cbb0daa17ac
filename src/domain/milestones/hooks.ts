import { useEffect } from 'react';
import { useSelector, useStore } from 'react-redux';
import { useFetchedRecord } from '@/domain/fetch_missing';
import { makeGetFetchedState, makeGetLoadingState } from '@/store/fetch_state';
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
const getFetchedState = makeGetFetchedState();
const getLoadingState = makeGetLoadingState();

const findMilestone = ({ milestones }: RootState, id: Id) => getMilestone(milestones.items, id);

/** The milestone or list with that id; fetched when it is missing. */
export const useMilestone = (milestoneId: Id | null | undefined, skipFetch?: boolean) =>
  useFetchedRecord(milestoneId, findMilestone, fetchMilestone, skipFetch);

/** The project's milestones, with `withLists` its lists too; with `filterHidden` only what the user's role sees. */
export function useMilestones(
  projectId: Id | null | undefined,
  withLists?: boolean,
  filterHidden?: boolean,
): QueryLikeResult<MilestoneRecord> {
  const store = useStore<RootState>();
  const milestones = useSelector((state: RootState) =>
    (withLists ? getListsAndMilestones : getMilestones)(state.milestones.items, projectId),
  );
  const visible = useNonHiddenResources(milestones);

  const isFetched = useSelector(({ milestones: { fetchInfo } }: RootState) =>
    getFetchedState(fetchInfo, 'project', projectId),
  );
  const isLoading = useSelector(({ milestones: { fetchInfo } }: RootState) =>
    getLoadingState(fetchInfo, 'project', projectId),
  );
  const { promise, resolve } = useReadyPromise();
  useEffect(() => {
    const { fetchInfo } = store.getState().milestones;
    // Asked of the store itself: another component may have begun to fetch since this one was drawn.
    const isUnderWay = isFetched || isLoading || getLoadingState(fetchInfo, 'project', projectId);
    if (!projectId || isUnderWay) resolve();
    else fetchMilestones({ projectId }).then(resolve, () => undefined); // a failure counts as fetched
  }, [projectId, isFetched, isLoading, resolve, store]);

  return { data: filterHidden ? visible : milestones, error: undefined, promise, isLoading };
}
