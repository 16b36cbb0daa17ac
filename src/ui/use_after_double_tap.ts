import { useEffect, useState } from 'react';

const DOUBLE_TAP_MS = 300;

/**
 * False for a moment after mounting. Whoever taps twice out of habit hits what the first tap has put in the place: that
 * must not close what has just opened, nor answer a question that nobody has read.
 */
export function useAfterDoubleTap(): boolean {
  const [isLater, setLater] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setLater(true), DOUBLE_TAP_MS);
    return () => clearTimeout(timer);
  }, []);
  return isLater;
}
