import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View, type TextInput } from 'react-native';
import { PASSWORD_MAX_LENGTH, PASSWORD_MIN_LENGTH } from '@/core/constants';
import type { Theme } from '@/core/theme';
import { BusyButton } from '@/ui/busy_button';
import { TextField } from '@/ui/text_field';
import { useStyled } from '@/ui/use_styled';
import { FormHeader } from '../form_page';
import { PasswordField } from '../password_field';
import { getPasswordErrors, validateName, type PasswordRule } from '@/core/utils/validators';

interface SignupProfileProps {
  busy: boolean;
  email: string;
  onSubmit: (profile: { name: string; password: string }) => void;
}

export function SignupProfile({ busy, email, onSubmit }: SignupProfileProps) {
  const { t } = useTranslation('onboarding');
  const passwordInput = useRef<TextInput>(null);
  const [name, setName] = useState('');
  const [password, setPassword] = useState('');
  const [submitted, setSubmitted] = useState(false);
  const brokenRules = getPasswordErrors(password, undefined, [email]);
  const hasName = validateName(name);
  const hasPassword = brokenRules.length === 0;
  const getStatus = (valid: boolean) => (valid ? 'success' : submitted ? 'danger' : 'basic');
  const submit = () => {
    setSubmitted(true);
    if (hasName && hasPassword) onSubmit({ name: name.trim(), password });
  };
  return (
    <>
      <FormHeader title="First things first...">
        Create a profile to personalize how you&apos;ll appear on your team.
      </FormHeader>
      <TextField
        size="large"
        label={t('common:Full Name')}
        placeholder={t('user:settings.fullNameDescription')}
        value={name}
        onChangeText={setName}
        status={getStatus(hasName)}
        autoFocus
        autoComplete="name"
        autoCapitalize="words"
        autoCorrect={false}
        returnKeyType="next"
        submitBehavior="submit"
        onSubmitEditing={() => passwordInput.current?.focus()}
      />
      <PasswordField
        ref={passwordInput}
        size="large"
        label={t('user:password.Create Password')}
        placeholder={t('user:password.passwordRequirement')}
        value={password}
        onChangeText={setPassword}
        status={getStatus(hasPassword)}
        caption={submitted && !hasPassword ? 'Invalid Password' : undefined}
        autoComplete="new-password"
        returnKeyType="next"
        submitBehavior="submit"
        onSubmitEditing={submit}
      />
      {password !== '' && !hasPassword && <PasswordErrors value={brokenRules} />}
      <BusyButton size="large" loading={busy} disabled={!hasName || !hasPassword} onPress={submit}>
        Next
      </BusyButton>
    </>
  );
}

function PasswordErrors({ value }: { value: PasswordRule[] }) {
  const { t } = useTranslation('common');
  const styles = useStyled(makeStyles);
  const limits = { min: PASSWORD_MIN_LENGTH, max: PASSWORD_MAX_LENGTH };
  return (
    <View style={styles.rules}>
      {value.map((rule) => (
        <Text key={rule} style={styles.rule}>
          {t(`password.error.${rule}`, limits)}
        </Text>
      ))}
    </View>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    rules: { gap: 4 },
    rule: { fontSize: 14, color: theme['text-hint-color'] },
  });
