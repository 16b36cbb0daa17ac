import { useRef } from 'react';
import type { GestureResponderEvent } from 'react-native';
import { withTiming, type SharedValue } from 'react-native-reanimated';
import type { usePull as usePullOnPhones } from './pull';

/** The indicator comes slower than the finger, or a small slip would start a refresh. */
const FRICTION = 2;

// Else the browser takes the pull for its own, and loads the page again.
document.documentElement.style.overscrollBehaviorY = 'none';

/**
 * Makes a list's scroll position negative while it is pulled past its top, as iOS does: browsers stop at 0. There is
 * no pull with a mouse; what changes elsewhere comes over the socket anyhow.
 */
export const usePull: typeof usePullOnPhones = (scrollY: SharedValue<number>, reversed) => {
  const startedAt = useRef<number | null>(null);
  const getPulled = ({ nativeEvent }: GestureResponderEvent) =>
    startedAt.current === null
      ? 0
      : (nativeEvent.touches[0]!.pageY - startedAt.current) * (reversed ? -1 : 1);
  const release = () => {
    startedAt.current = null;
    if (scrollY.get() < 0) scrollY.set(withTiming(0));
  };
  return {
    touches: {
      onTouchStart: (event) => {
        startedAt.current = scrollY.get() <= 0 ? event.nativeEvent.touches[0]!.pageY : null;
      },
      onTouchMove: (event) => {
        const pulled = getPulled(event);
        if (pulled > 0) scrollY.set(-pulled / FRICTION);
        else if (pulled < 0) release(); // the list scrolls
      },
      onTouchEnd: release,
      onTouchCancel: release,
    },
  };
};
