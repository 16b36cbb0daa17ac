import { StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { useStyled } from '@/ui/use_styled';

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    block: {
      marginTop: 6,
      padding: 20,
      borderWidth: 2,
      borderStyle: 'dashed',
      borderRadius: 5,
      borderColor: theme['border-basic-color-4'],
    },
    text: { fontSize: 15, color: theme['text-hint-color'] },
  });

/** Stands in a column without tasks. */
export function NoTasks() {
  const styles = useStyled(makeStyles);
  return (
    <View style={styles.block}>
      <Text style={styles.text}>There are no tasks here yet.</Text>
    </View>
  );
}
