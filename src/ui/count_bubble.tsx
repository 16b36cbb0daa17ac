import { StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { useStyled } from './use_styled';

export interface BubbleLook {
  /** a dot without a number */
  typeDot?: boolean;
  size?: 'default' | 'small' | 'xsmall';
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    bubble: {
      alignItems: 'center',
      justifyContent: 'center',
      paddingHorizontal: 3,
      borderRadius: 4,
      backgroundColor: theme['color-warning-500'],
    },
    text: { fontWeight: '700', color: '#fff' },
    dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: theme['color-warning-500'] },
    default: { height: 17, minWidth: 17 },
    small: { height: 14, minWidth: 14 },
    xsmall: { height: 12, minWidth: 12 },
  });

/** A count on orange; nothing at 0. */
export function Bubble({ count, typeDot, size = 'default' }: BubbleLook & { count?: number }) {
  const styles = useStyled(makeStyles);
  if (!count) return null;
  const label = `${count} unread`;
  if (typeDot) return <View role="img" aria-label={label} style={styles.dot} />;
  return (
    <View role="img" aria-label={label} style={[styles.bubble, styles[size]]}>
      <Text allowFontScaling={false} style={[styles.text, { fontSize: size === 'default' ? 10 : 9 }]}>
        {count >= 100 ? '99+' : count}
      </Text>
    </View>
  );
}
