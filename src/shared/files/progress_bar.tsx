import { useEffect } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import Animated, {
  cancelAnimation,
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';
import { useTheme, type Theme } from '@/core/theme';
import { CheckCircleIcon, SunIcon } from '@/ui/icon';
import { useStyled } from '@/ui/use_styled';

interface ProgressBarProps {
  /** shown until all is done */
  title: string;
  /** 0 to 1 */
  progress: number;
  /** for work that isn't over yet although its progress is 1 */
  unfinished?: boolean;
}

/** A thin banner that fills up with the work. */
export function ProgressBar({ title, progress, unfinished }: ProgressBarProps) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  const isDone = progress === 1 && !unfinished;
  const text = isDone ? 'Your file was successfully uploaded' : title;
  return (
    <View
      role="progressbar"
      aria-label={text}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={Math.round(progress * 100)}
      style={styles.bar}
    >
      <View style={[styles.done, { width: `${progress * 100}%` }, progress < 1 && styles.round]} />
      {isDone ? <CheckCircleIcon size={14} color={theme['text-control-color']} /> : <TurningIcon />}
      <Text numberOfLines={1} style={styles.text}>
        {text}
      </Text>
    </View>
  );
}

const TURN = { duration: 2000, easing: Easing.linear };

function TurningIcon() {
  const theme = useTheme();
  const angle = useSharedValue(0);
  useEffect(() => {
    angle.set(withRepeat(withTiming(360, TURN), -1));
    return () => cancelAnimation(angle);
  }, [angle]);
  const turned = useAnimatedStyle(() => ({ transform: [{ rotate: `${angle.get()}deg` }] }));
  return (
    <Animated.View style={turned}>
      <SunIcon size={14} color={theme['text-control-color']} />
    </Animated.View>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    bar: {
      minHeight: 36,
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'center',
      gap: 8,
      paddingHorizontal: 16,
      paddingVertical: 6,
      // What is done lies over the lighter track; the text stands out from both.
      backgroundColor: theme['background-primary-color'],
    },
    done: { ...StyleSheet.absoluteFill, right: 'auto', backgroundColor: 'rgba(0, 0, 0, 0.18)' },
    round: { borderTopRightRadius: 11, borderBottomRightRadius: 11 },
    text: { flexShrink: 1, fontSize: 15, color: theme['text-control-color'] },
  });
