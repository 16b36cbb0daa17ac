import { useEffect } from 'react';
import { useStore } from 'react-redux';
import { alreadyTold } from '@/core/errors';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';

/**
 * Fetches the lists that are missing, now and whenever some come to be. It looks at the store itself, not at what was
 * last drawn, so that several askers send one request. Both functions must stay the same while nothing changes.
 */
export function useMissingLists(
  getMissing: (state: RootState) => readonly Id[],
  fetch: (ids: readonly Id[]) => Promise<unknown>,
): void {
  const store = useStore<RootState>();
  useEffect(() => {
    const check = () => {
      const ids = getMissing(store.getState());
      if (ids.length) fetch(ids).catch(alreadyTold);
    };
    check();
    return store.subscribe(check);
  }, [getMissing, fetch, store]);
}
