import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { BusyButton } from '@/ui/busy_button';
import { TextField } from '@/ui/text_field';
import { useStyled } from '@/ui/use_styled';
import { FormHeader } from '../form_page';
import { GoogleLogin } from '../outside_accounts';
import { validateEmail } from '@/core/utils/validators';

interface SignupEmailProps {
  busy: boolean;
  errorMessage?: string;
  onSubmit: (email: string) => void;
}

export function SignupEmail({ busy, errorMessage, onSubmit }: SignupEmailProps) {
  const styles = useStyled(makeStyles);
  const [value, setValue] = useState('');
  const [submitted, setSubmitted] = useState(false);
  const email = value.trim();
  const valid = validateEmail(email);
  const caption = errorMessage ?? (submitted && !valid ? 'Invalid Email' : undefined);
  const submit = () => {
    setSubmitted(true);
    if (valid) onSubmit(email);
  };
  return (
    <>
      <FormHeader title="Get started for free">Plan your team’s work in one place.</FormHeader>
      <TextField
        size="large"
        placeholder="Enter email address"
        value={value}
        onChangeText={setValue}
        status={caption ? 'danger' : valid ? 'success' : 'basic'}
        caption={caption}
        inputMode="email"
        autoComplete="email"
        autoCapitalize="none"
        autoCorrect={false}
        returnKeyType="next"
        submitBehavior="submit"
        onSubmitEditing={submit}
      />
      <BusyButton size="large" loading={busy} disabled={!valid} onPress={submit}>
        Get Started
      </BusyButton>
      <View style={styles.divider}>
        <View style={styles.line} />
        <Text style={styles.or}>OR</Text>
        <View style={styles.line} />
      </View>
      <GoogleLogin text="Sign up with Google" />
    </>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    divider: { flexDirection: 'row', alignItems: 'center', gap: 12, marginVertical: 4 },
    line: { flex: 1, height: StyleSheet.hairlineWidth, backgroundColor: theme['border-basic-color-5'] },
    or: { fontSize: 13, color: theme['text-hint-color'] },
  });
