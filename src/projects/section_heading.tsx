import { StyleSheet, Text } from 'react-native';
import type { Theme } from '@/core/theme';
import { useStyled } from '@/ui/use_styled';

/** Names a group of rows. */
export function SectionHeading({ children }: { children: string }) {
  const styles = useStyled(makeStyles);
  return (
    <Text role="heading" aria-level={2} style={styles.heading}>
      {children}
    </Text>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    heading: {
      marginHorizontal: 16,
      marginTop: 16,
      marginBottom: 4,
      fontSize: 13,
      fontWeight: '600',
      color: theme['text-hint-color'],
    },
  });
