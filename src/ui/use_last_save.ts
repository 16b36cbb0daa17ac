import { useRef } from 'react';

/**
 * For what may be saved again before the service has answered. Call what it gives as a save begins; that tells later on
 * whether it was the last one. How an earlier one ends no longer counts.
 */
export function useLastSave() {
  const count = useRef(0);
  return () => {
    const own = (count.current += 1);
    return () => own === count.current;
  };
}
