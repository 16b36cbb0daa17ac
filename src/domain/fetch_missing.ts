import { useEffect } from 'react';
import { useSelector, useStore } from 'react-redux';
import { isTempId } from '@/core/utils';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';

/**
 * A record by its id, fetched when the store has none. A record that is loading or could not be loaded counts as
 * there, so that it is asked for once. `find` and `fetch` must stay the same functions.
 */
export function useFetchedRecord<Item>(
  id: Id | null | undefined,
  find: (state: RootState, id: Id) => Item | undefined,
  fetch: (id: Id) => Promise<unknown>,
  skipFetch = false,
): Item | undefined {
  const store = useStore<RootState>();
  const record = useSelector((state: RootState) => (id ? find(state, id) : undefined));
  const isWanted = !!id && !record && !skipFetch && !isTempId(id);

  useEffect(() => {
    // Fifty rows may miss the same record: the first request puts its placeholder into the store for all.
    if (isWanted && !find(store.getState(), id)) fetch(id).catch(() => undefined); // the placeholder tells
  }, [isWanted, id, find, fetch, store]);

  return record;
}
