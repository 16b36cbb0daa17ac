import { useCallback, useLayoutEffect, useRef } from 'react';

/** The same function for good, which does what the given one does by now. */
export function useStable<Args extends unknown[]>(call: (...args: Args) => void) {
  const latest = useRef(call);
  useLayoutEffect(() => {
    latest.current = call;
  });
  return useCallback((...args: Args) => latest.current(...args), []);
}
