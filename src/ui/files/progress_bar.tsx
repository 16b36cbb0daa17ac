import { StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { useStyled } from '../use_styled';

interface ProgressBarProps {
  title: string;
  /** 0 to 1 */
  progress: number;
}

/** A thin banner that fills up with the work. */
export function ProgressBar({ title, progress }: ProgressBarProps) {
  const styles = useStyled(makeStyles);
  return (
    <View role="progressbar" aria-label={title} aria-valuenow={Math.round(progress * 100)} style={styles.bar}>
      <View style={[styles.done, { width: `${progress * 100}%` }]} />
      <Text style={styles.text}>{title}</Text>
    </View>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    bar: { backgroundColor: theme['background-basic-color-2'] },
    done: {
      ...StyleSheet.absoluteFill,
      right: 'auto',
      backgroundColor: theme['background-basic-color-3'],
    },
    text: { paddingHorizontal: 16, paddingVertical: 8, fontSize: 13, color: theme['text-basic-color'] },
  });
