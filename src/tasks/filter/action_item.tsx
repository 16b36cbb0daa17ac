import { Pressable, StyleSheet, Text } from 'react-native';
import type { Theme } from '@/core/theme';
import { useStyled } from '@/ui/use_styled';

/** A row of the filter panel that does something at once. */
export function FilterActionItem({ text, onPress }: { text: string; onPress: () => void }) {
  const styles = useStyled(makeStyles);
  return (
    <Pressable role="button" style={styles.row} onPress={onPress}>
      <Text style={styles.text}>{text}</Text>
    </Pressable>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    row: {
      minHeight: 44,
      justifyContent: 'center',
      paddingHorizontal: 16,
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: theme['border-basic-color-5'],
    },
    text: { fontSize: 15, fontWeight: '500', color: theme['text-basic-color'] },
  });
