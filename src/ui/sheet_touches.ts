import { useEffect } from 'react';
import { Platform } from 'react-native';

/**
 * A sheet may open under a finger that is still down. Some browsers make a click of lifting it, and that must not
 * choose what has come to lie there. Clicks by keys and screen readers have no `detail`, and stay.
 */
export function useNoEarlierTouch(): void {
  useEffect(() => {
    if (Platform.OS !== 'web') return;
    const stop = new AbortController();
    const options = { capture: true, signal: stop.signal };
    const drop = (event: MouseEvent) => {
      if (!event.detail) return;
      event.preventDefault();
      event.stopPropagation();
    };
    window.addEventListener('click', drop, options);
    window.addEventListener('pointerdown', () => stop.abort(), options);
    return () => stop.abort();
  }, []);
}
