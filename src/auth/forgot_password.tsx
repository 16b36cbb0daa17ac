import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { showFailure } from '@/core/errors';
import { pop } from '@/navigation/openers';
import type { Theme } from '@/core/theme';
import { BusyButton } from '@/ui/busy_button';
import { CheckIcon } from '@/ui/icon';
import { TextField } from '@/ui/text_field';
import { useStyled } from '@/ui/use_styled';
import { forgottenPassword } from '@/domain/session/calls';
import { FormHeader, FormPage } from './form_page';
import { useSubmit } from '@/ui/use_submit';
import { validateEmail } from '@/core/utils/validators';

export function ForgotPasswordScreen({ componentId }: { componentId: string }) {
  const styles = useStyled(makeStyles);
  const { loading, submit } = useSubmit();
  const [typed, setTyped] = useState('');
  const [sent, setSent] = useState(false);
  const email = typed.trim();
  const valid = validateEmail(email);

  const resetPassword = () => {
    if (!valid) return;
    submit(async () => {
      await forgottenPassword({ email });
      setSent(true);
    }, showFailure);
  };

  if (sent)
    return (
      <FormPage>
        <View style={styles.badge}>
          <CheckIcon size={24} color={styles.check.color} />
        </View>
        <FormHeader title="Almost done...">
          You’re almost done resetting your password. Now check {email} for an email from Plenor with
          instructions to finish resetting your password.
        </FormHeader>
        <BusyButton size="large" onPress={() => pop(componentId)}>
          Go back to Login
        </BusyButton>
      </FormPage>
    );
  return (
    <FormPage>
      <Text style={styles.text}>
        Forgot password? No worries! Tap “Reset password” and we’ll email you a reset link.
      </Text>
      <TextField
        size="large"
        placeholder="Registered work email"
        value={typed}
        onChangeText={setTyped}
        inputMode="email"
        autoComplete="email"
        autoCapitalize="none"
        autoCorrect={false}
        returnKeyType="send"
        onSubmitEditing={resetPassword}
      />
      <BusyButton size="large" loading={loading} disabled={!valid} onPress={resetPassword}>
        Reset password
      </BusyButton>
    </FormPage>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    text: {
      marginVertical: 12,
      textAlign: 'center',
      fontSize: 16,
      lineHeight: 22,
      color: theme['text-basic-color'],
    },
    badge: {
      alignSelf: 'center',
      alignItems: 'center',
      justifyContent: 'center',
      width: 36,
      height: 36,
      marginTop: 24,
      borderRadius: 18,
      backgroundColor: theme['background-primary-color'],
    },
    check: { color: theme['text-control-color'] },
  });
