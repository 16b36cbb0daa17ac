import { StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { BusyButton } from '@/ui/busy_button';
import { LockIcon } from '@/ui/icon';
import { useStyled } from '@/ui/use_styled';
import { logout } from '@/domain/session/leave';
import { mayLeave } from '@/domain/session/may_leave';
import { useSubmit } from '@/ui/use_submit';

const leave = async () => (await mayLeave()) && logout();

/** Covers the app when the team doesn't accept how the user signed in: the only way on is to sign out. */
export function TeamPolicyRestrictedScreen({ text }: { text?: string }) {
  const styles = useStyled(makeStyles);
  const { loading, submit } = useSubmit();
  return (
    <View style={styles.page}>
      {text ? (
        <>
          <LockIcon size={32} color={styles.icon.color} />
          <Text style={styles.text}>{text}</Text>
        </>
      ) : null}
      <BusyButton loading={loading} onPress={() => submit(leave)} style={styles.button}>
        Back
      </BusyButton>
    </View>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    page: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 20, padding: 24 },
    icon: { color: theme['text-hint-color'] },
    button: { width: '100%', maxWidth: 310 },
    text: {
      maxWidth: 310,
      textAlign: 'center',
      fontSize: 17,
      lineHeight: 24,
      color: theme['text-basic-color'],
    },
  });
