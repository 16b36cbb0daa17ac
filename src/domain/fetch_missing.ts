import { useEffect, useEffectEvent } from 'react';
import { useSelector, useStore } from 'react-redux';
import type { ListResult } from '@/cache/queries';
import { isTempId } from '@/core/utils';
import { store } from '@/store';
import type { Id, StoreMarks } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import type { FetchState, ListProgress } from '@/store/shapes';

/** Asking takes the mark off. One that is loading or could not be loaded counts as there, so it is asked for once. */
const isWanted = (record: StoreMarks | undefined): boolean =>
  !record || (!!record.shouldRefetch && !record.loading);

/**
 * A record by its id, fetched when the store has none or wants a fresh copy. `find` and `fetch` must stay the same
 * functions.
 */
export function useFetchedRecord<Item extends StoreMarks>(
  id: Id | null | undefined,
  find: (state: RootState, id: Id) => Item | undefined,
  fetch: (id: Id) => Promise<unknown>,
  skipFetch = false,
): Item | undefined {
  const store = useStore<RootState>();
  const record = useSelector((state: RootState) => (id ? find(state, id) : undefined));
  const mayFetch = !!id && !skipFetch && !isTempId(id) && isWanted(record);

  useEffect(() => {
    if (!mayFetch) return;
    let isThere = true;
    // A list draws a row whose record has gone once more, and drops it at once: nobody needs that record.
    queueMicrotask(() => {
      // Fifty rows may miss the same record: the first request puts its placeholder into the store for all.
      if (isThere && isWanted(find(store.getState(), id))) fetch(id).catch(() => undefined); // the placeholder tells
    });
    return () => void (isThere = false);
  }, [mayFetch, id, find, fetch, store]);

  return record;
}

/** Nobody has asked for the list yet. One that failed counts as asked for, until the connection is back. */
export const isUnasked = (state: FetchState | undefined): boolean => !state?.fetched && !state?.loading;

/** The store forgets what has failed, and whoever shows it asks anew. */
export const tryAllAgain = () => void store.dispatch({ type: 'CONNECTION_RESTORED' });

/** What to say of a list, whatever records of it the store happens to hold. */
export function getListStatus(state: FetchState | undefined): ListProgress['status'] {
  if (state?.error) return state.loading ? 'loading' : 'failed';
  return state?.fetched ? 'loaded' : 'loading';
}

/** The same of a list in the query cache. */
export function getQueryProgress({
  error,
  isFetched,
  isLoading,
  refetch,
}: ListResult<unknown>): ListProgress {
  if (error) return { status: 'failed', tryAgain: () => void refetch() };
  return { status: isFetched && !isLoading ? 'loaded' : 'loading' };
}

/** Several lists that stand as one. */
export function joinProgress(...lists: readonly ListProgress[]): ListProgress {
  if (lists.some(({ status }) => status === 'loading')) return { status: 'loading' };
  const failed = lists.filter((list) => list.status === 'failed');
  if (!failed.length) return { status: 'loaded' };
  return { status: 'failed', tryAgain: () => failed.forEach((list) => list.tryAgain()) };
}

/**
 * Fetches a list that nobody has asked for yet, and says how far it has come. `find` gives its place in the store's
 * fetch states; false: the list isn't wanted.
 */
export function useFetchedList(
  find: (state: RootState) => FetchState | undefined | false,
  fetch: () => Promise<unknown>,
): ListProgress {
  const store = useStore<RootState>();
  const isMissing = useSelector((state: RootState) => {
    const found = find(state);
    return found !== false && isUnasked(found);
  });
  const status = useSelector((state: RootState) => getListStatus(find(state) || undefined));
  const ask = useEffectEvent(() => {
    // Another component may have asked since this one was drawn.
    const found = find(store.getState());
    if (found !== false && isUnasked(found)) fetch().catch(() => undefined); // the store knows of the failure
  });
  // At every drawing, since the next list may be missing as well.
  useEffect(() => {
    if (isMissing) ask();
  });
  return status === 'failed' ? { status, tryAgain: () => void fetch().catch(() => undefined) } : { status };
}
