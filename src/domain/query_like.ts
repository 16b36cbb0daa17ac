import { useState } from 'react';
import { weakMapMemoize } from 'reselect';

/** What a list hook over the store gives: it reads like the answer of a hook over the query cache. */
export interface QueryLikeResult<Item> {
  data: readonly Item[];
  error?: unknown;
  /** resolves when `data` is complete */
  promise: Promise<void>;
  isLoading: boolean;
}

const READY = Promise.resolve();

/** For a hook that only reads. The same list gives the same result. */
export const toQueryLike: <Item>(data: readonly Item[]) => QueryLikeResult<Item> = weakMapMemoize(
  (data: readonly any[]) => ({ data, error: null, promise: READY, isLoading: false }),
);

/** One promise for the life of the component, and the function that resolves it. */
export function useReadyPromise(): { promise: Promise<void>; resolve: () => void } {
  const [ready] = useState(() => {
    let resolve = () => {};
    const promise = new Promise<void>((settle) => {
      resolve = settle;
    });
    return { promise, resolve };
  });
  return ready;
}
