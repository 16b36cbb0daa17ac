import { StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { useScreenWidth } from '@/ui/narrow';
import { useStyled } from '@/ui/use_styled';

/** How many of a list's rows are done. */
export function Progress({ rows }: { rows: readonly { completed?: boolean }[] }) {
  const styles = useStyled(makeStyles);
  const width = useScreenWidth();
  const total = rows.length;
  const done = rows.filter(({ completed }) => completed).length;
  const ratio = total ? done / total : 0;
  return (
    <View style={styles.progress}>
      <Text style={styles.text}>{`${done} / ${total}`}</Text>
      <View
        role="progressbar"
        aria-label="Done"
        aria-valuemin={0}
        aria-valuemax={total}
        aria-valuenow={done}
        style={[styles.bar, { width: width - 220 }]}
      >
        <View
          style={[styles.fill, ratio === 1 && styles.complete, { width: `${Math.max(0.03, ratio) * 100}%` }]}
        />
      </View>
    </View>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    progress: { flexShrink: 1, minWidth: 0, flexDirection: 'row', alignItems: 'center', gap: 8 },
    text: { flexShrink: 0, fontSize: 13, fontVariant: ['tabular-nums'], color: theme['text-hint-color'] },
    bar: {
      flexShrink: 1,
      height: 6,
      borderRadius: 3,
      overflow: 'hidden',
      backgroundColor: theme['background-basic-color-4'],
    },
    fill: { height: '100%', borderRadius: 3, backgroundColor: theme['color-warning-500'] },
    complete: { backgroundColor: theme['color-primary-500'] },
  });
