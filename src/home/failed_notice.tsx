import { StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { BusyButton } from '@/ui/busy_button';
import { useStyled } from '@/ui/use_styled';

/** Stands above a list that lacks something: what couldn't be loaded, as a sentence. */
export function FailedNotice({ text, tryAgain }: { text: string; tryAgain: () => void }) {
  const styles = useStyled(makeStyles);
  return (
    <View style={styles.notice}>
      <Text style={styles.text}>{text}</Text>
      <BusyButton appearance="outline" size="small" onPress={tryAgain}>
        Try again
      </BusyButton>
    </View>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    notice: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      paddingHorizontal: 16,
      paddingVertical: 12,
    },
    text: { flex: 1, fontSize: 14, color: theme['text-hint-color'] },
  });
