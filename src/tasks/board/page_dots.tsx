import { StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { useStyled } from '@/ui/use_styled';

/** More dots than this would run out of the screen. */
const MOST_DOTS = 24;

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    dots: {
      position: 'absolute',
      bottom: 6,
      left: 0,
      right: 0,
      flexDirection: 'row',
      justifyContent: 'center',
      gap: 6,
      pointerEvents: 'none',
    },
    dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: theme['border-control-color'] },
    current: { width: 16, backgroundColor: theme['color-primary-500'] },
    text: { fontSize: 11, lineHeight: 12, fontWeight: '600', color: theme['text-hint-color'] },
  });

/** Says which of the board's columns is shown. */
export function PageDots({ count, currentPage }: { count: number; currentPage: number }) {
  const styles = useStyled(makeStyles);
  if (count > MOST_DOTS)
    return (
      <View style={styles.dots}>
        <Text style={styles.text}>{`${Math.min(currentPage + 1 || count, count)} / ${count}`}</Text>
      </View>
    );
  return (
    <View aria-hidden style={styles.dots}>
      {Array.from({ length: count }, (_, index) => (
        <View key={index} style={[styles.dot, index === currentPage && styles.current]} />
      ))}
    </View>
  );
}
