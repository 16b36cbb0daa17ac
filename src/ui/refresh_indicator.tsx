import { useState } from 'react';
import { ActivityIndicator, StyleSheet } from 'react-native';
import Animated, { useAnimatedReaction, useAnimatedStyle, type SharedValue } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useTheme, type Theme } from '@/core/theme';
import { useStyled } from './use_styled';

/** How far a list is pulled past its end before it refreshes. */
export const REFRESH_PULL = 60;

export interface RefreshIndicatorProps {
  /** the list's scroll position, negative while it is pulled past its end */
  scrollY: SharedValue<number>;
  /** whether a pull may start a refresh now */
  canUpdate: boolean;
  /** starts the refresh; the indicator stays until the promise is settled */
  onUpdate: () => unknown;
  topOffset?: number;
  /** for a list that begins at its lower edge */
  reversed?: boolean;
  bottomOffset?: number;
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    indicator: {
      position: 'absolute',
      zIndex: 1,
      alignSelf: 'center',
      width: 32,
      height: 32,
      borderRadius: 16,
      alignItems: 'center',
      justifyContent: 'center',
      borderWidth: StyleSheet.hairlineWidth,
      borderColor: theme['border-basic-color-5'],
      backgroundColor: theme['background-basic-color-1'],
      pointerEvents: 'none',
    },
  });

/** Comes in as its list is pulled past the end, and starts the refresh once it was pulled far enough. */
export function RefreshIndicator({
  scrollY,
  canUpdate,
  onUpdate,
  topOffset = 0,
  reversed = false,
  bottomOffset = 0,
}: RefreshIndicatorProps) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  const [updating, setUpdating] = useState(false);
  const update = () => {
    setUpdating(true);
    Promise.resolve(onUpdate())
      .catch(() => {}) // the list tells what went wrong
      .finally(() => setUpdating(false));
  };
  useAnimatedReaction(
    () => scrollY.get() <= -REFRESH_PULL,
    (pulled, before) => {
      if (pulled && before === false && canUpdate) scheduleOnRN(update);
    },
    [canUpdate, onUpdate],
  );
  const style = useAnimatedStyle(() => {
    const shown = updating ? 1 : Math.min(1, Math.max(0, -scrollY.get() / REFRESH_PULL));
    return { opacity: shown, transform: [{ translateY: (reversed ? 1 : -1) * (1 - shown) * 24 }] };
  }, [updating, reversed]);
  return (
    <Animated.View
      role="progressbar"
      aria-label="Refreshing"
      aria-hidden={!updating}
      style={[styles.indicator, reversed ? { bottom: bottomOffset + 8 } : { top: topOffset + 8 }, style]}
    >
      <ActivityIndicator size="small" color={theme['text-primary-color']} />
    </Animated.View>
  );
}
