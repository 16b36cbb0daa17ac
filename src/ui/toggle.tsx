import { StyleSheet, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { useStyled } from './use_styled';

/** What a switch looks like; the row that shows it is what can be pressed. */
export function Toggle({ isOn }: { isOn: boolean }) {
  const styles = useStyled(makeStyles);
  return (
    <View style={[styles.track, isOn && styles.on]}>
      <View style={styles.knob} />
    </View>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    track: {
      width: 46,
      height: 28,
      padding: 3,
      alignItems: 'flex-start',
      borderRadius: 14,
      backgroundColor: theme['border-control-color'],
    },
    on: { alignItems: 'flex-end', backgroundColor: theme['background-primary-color'] },
    knob: { width: 22, height: 22, borderRadius: 11, backgroundColor: theme['text-control-color'] },
  });
