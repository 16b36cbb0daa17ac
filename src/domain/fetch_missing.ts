import { useEffect } from 'react';
import { useSelector, useStore } from 'react-redux';
import { isTempId } from '@/core/utils';
import type { Id, StoreMarks } from '@/store/records';
import type { RootState } from '@/store/root_reducer';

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
    // Fifty rows may miss the same record: the first request puts its placeholder into the store for all.
    if (mayFetch && isWanted(find(store.getState(), id))) fetch(id).catch(() => undefined); // the placeholder tells
  }, [mayFetch, id, find, fetch, store]);

  return record;
}
