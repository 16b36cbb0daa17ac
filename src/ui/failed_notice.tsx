import { StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { BusyButton } from './busy_button';
import { useStyled } from './use_styled';

/** Stands beside a list that lacks something, which would otherwise look complete. `text` is a sentence. */
export function FailedNotice({ text, tryAgain }: { text: string; tryAgain: () => void }) {
  const styles = useStyled(makeStyles);
  return (
    <View style={styles.notice}>
      <Text style={styles.text}>{text}</Text>
      <BusyButton appearance="ghost" size="small" onPress={tryAgain}>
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
      paddingLeft: 16,
      paddingVertical: 4,
    },
    text: { flex: 1, fontSize: 14, color: theme['text-hint-color'] },
  });
