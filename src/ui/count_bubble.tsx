import { StyleSheet, Text, View } from 'react-native';
import { getTextColorOn, type Theme } from '@/core/theme';
import { useStyled } from './use_styled';

export interface BubbleLook {
  /** a dot without a number */
  typeDot?: boolean;
  size?: 'default' | 'small' | 'xsmall';
}

interface BubbleProps extends BubbleLook {
  count?: number;
  /** shows also a count above 99 as it is */
  isExact?: boolean;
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
    text: { fontSize: 11, fontWeight: '700', color: getTextColorOn(theme['color-warning-500']) },
    dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: theme['color-warning-500'] },
    default: { height: 18, minWidth: 18 },
    small: { height: 15, minWidth: 15 },
    xsmall: { height: 14, minWidth: 14 },
  });

/** A count on orange; nothing at 0. */
export function Bubble({ count, typeDot, size = 'default', isExact }: BubbleProps) {
  const styles = useStyled(makeStyles);
  if (!count) return null;
  const label = `${count} unread`;
  if (typeDot) return <View role="img" aria-label={label} style={styles.dot} />;
  return (
    <View role="img" aria-label={label} style={[styles.bubble, styles[size]]}>
      <Text allowFontScaling={false} style={styles.text}>
        {count >= 100 && !isExact ? '99+' : count}
      </Text>
    </View>
  );
}
