import type { ReactNode } from 'react';
import Animated, {
  Easing,
  useAnimatedReaction,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
  type SharedValue,
} from 'react-native-reanimated';
import { SECONDARY_HEADER_HEIGHT } from '@/core/constants';

const LEAST_STEP = 5;
const SLIDE = { duration: 200, easing: Easing.inOut(Easing.ease) };

/** Where the bar goes as its list scrolls on, 0 being its place; undefined leaves it where it is. */
export function getBarOffset(position: number, previous: number): number | undefined {
  'worklet';
  if (position < 0 || previous < 0) return undefined; // pulled past the end
  if (position < SECONDARY_HEADER_HEIGHT) return 0;
  if (Math.abs(position - previous) < LEAST_STEP) return undefined;
  return position > previous ? -SECONDARY_HEADER_HEIGHT : 0;
}

export interface AnimatedSecondaryHeaderProps {
  /** the list's scroll position */
  scrollY: SharedValue<number>;
  children?: ReactNode;
}

/** Slides out of sight while its list scrolls down, and comes back when it scrolls up. */
export function AnimatedSecondaryHeader({ scrollY, children }: AnimatedSecondaryHeaderProps) {
  const offset = useSharedValue(0);
  useAnimatedReaction(
    () => scrollY.get(),
    (position, previous) => {
      const next = getBarOffset(position, previous ?? 0);
      if (next !== undefined && next !== offset.get()) offset.set(next);
    },
    [scrollY],
  );
  const slide = useAnimatedStyle(() => ({ transform: [{ translateY: withTiming(offset.get(), SLIDE) }] }));
  return <Animated.View style={slide}>{children}</Animated.View>;
}
