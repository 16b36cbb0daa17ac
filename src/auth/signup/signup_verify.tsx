import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import type { Theme } from '@/core/theme';
import { BusyButton } from '@/ui/busy_button';
import { CodeInput } from '@/ui/code_input';
import { useStyled } from '@/ui/use_styled';
import { FormHeader } from '../form_page';

interface SignupVerifyProps {
  busy: boolean;
  errorMessage?: string;
  email: string;
  onSubmit: (code: string) => void;
}

export function SignupVerify({ busy, errorMessage, email, onSubmit }: SignupVerifyProps) {
  const styles = useStyled(makeStyles);
  const [code, setCode] = useState('');
  const fill = (filled: string) => {
    setCode(filled);
    onSubmit(filled);
  };
  return (
    <>
      <FormHeader title="Check your email">
        We’ve sent a 4-digit confirmation code to {email}. It will expire shortly, so enter it soon.
      </FormHeader>
      {errorMessage ? (
        <Text role="alert" style={styles.error}>
          {errorMessage}
        </Text>
      ) : null}
      <CodeInput cells={4} autoFocus onFill={fill} style={styles.code} />
      <BusyButton size="large" loading={busy} disabled={!code} onPress={() => onSubmit(code)}>
        Verify
      </BusyButton>
    </>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    error: { textAlign: 'center', fontSize: 15, color: theme['text-danger-color'] },
    code: { marginBottom: 12 },
  });
