import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import {
  ActivityIndicator,
  Pressable,
  StyleSheet,
  Text,
  useWindowDimensions,
  View,
  type ScrollView,
  type TextInput,
} from 'react-native';
import { getMessage, showFailure } from '@/core/errors';
import { getSAMLUrl } from '@/api/teams';
import { createAlert, createToast, hideAlert } from '@/core/alerts';
import { forgotPassword, signup } from '@/navigation/layouts';
import { push } from '@/navigation/openers';
import type { Theme } from '@/core/theme';
import { appleAccount } from '@/platform/apple_account';
import { links } from '@/platform/links';
import { BusyButton } from '@/ui/busy_button';
import { CodeInput } from '@/ui/code_input';
import { TextField } from '@/ui/text_field';
import { useOnBack } from '@/ui/use_on_back';
import { useStyled } from '@/ui/use_styled';
import { getTeamTokens, loginWithApple } from '@/domain/session/calls';
import { enterAccount } from '@/domain/session/enter';
import { startSession } from '@/domain/session/leave';
import { FormHeader, FormPage } from './form_page';
import { AppleLogin, GoogleLogin, MicrosoftLogin } from './outside_accounts';
import { PasswordField } from './password_field';
import { ProductLogo } from './product_logo';
import { login, loginWithCode } from '@/domain/session/session';
import { useSubmit } from '@/ui/use_submit';
import { validateEmail } from '@/core/utils/validators';

interface Credentials {
  email: string;
  password: string;
}

type Mode = 'email' | 'code' | 'workspace';

export function LoginScreen({ componentId }: { componentId: string }) {
  const { t } = useTranslation('onboarding');
  const [mode, setMode] = useState<Mode>('email');
  const [credentials, setCredentials] = useState<Credentials>({ email: '', password: '' });
  const [workspace, setWorkspace] = useState('');
  const { height } = useWindowDimensions();
  const page = useRef<ScrollView>(null);
  const changeMode = (next: Mode) => {
    hideAlert(); // it would cover the first lines of what comes
    setMode(next);
  };
  const backToEmail = () => changeMode('email');
  useOnBack(mode === 'email' ? undefined : componentId, () => {
    backToEmail();
    return true;
  });
  return (
    <FormPage ref={page}>
      <View style={[styles.logo, { marginTop: Math.max(0, (height - 640) / 3) }]}>
        <ProductLogo size={48} />
      </View>
      <FormHeader title={t('Log in')} />
      {mode === 'email' && (
        <EmailLogin
          componentId={componentId}
          credentials={credentials}
          onChange={setCredentials}
          // Only there does the alert leave the fields free.
          onRefused={() => page.current?.scrollTo({ y: 0 })}
          onCodeNeeded={() => changeMode('code')}
          onWorkspacePress={() => changeMode('workspace')}
        />
      )}
      {mode === 'code' && (
        <CodeLogin componentId={componentId} credentials={credentials} onBack={backToEmail} />
      )}
      {mode === 'workspace' && (
        <WorkspaceLogin address={workspace} onChange={setWorkspace} onBack={backToEmail} />
      )}
    </FormPage>
  );
}

/** What is wrong with the input: in words, and in which field. */
function findProblem({ email, password }: Credentials) {
  if (!email && !password) return { field: 'email', text: 'Type in email and password' };
  if (!validateEmail(email)) return { field: 'email', text: 'Enter valid email address' };
  if (!password) return { field: 'password', text: 'Enter valid password' };
}

interface EmailLoginProps {
  componentId: string;
  credentials: Credentials;
  onChange: (credentials: Credentials) => void;
  onRefused: () => void;
  onCodeNeeded: () => void;
  onWorkspacePress: () => void;
}

function EmailLogin({
  componentId,
  credentials,
  onChange,
  onRefused,
  onCodeNeeded,
  onWorkspacePress,
}: EmailLoginProps) {
  const { t } = useTranslation('onboarding');
  const { loading, submit } = useSubmit();
  const passwordInput = useRef<TextInput>(null);
  // It stays at its field when the alert has gone.
  const [problem, setProblem] = useState<{ field: string; text: string }>();
  const getMark = (field: string) =>
    field === problem?.field ? { status: 'danger' as const, caption: problem.text, isTold: true } : undefined;
  const change = (values: Partial<Credentials>) => {
    setProblem(undefined);
    hideAlert();
    onChange({ ...credentials, ...values });
  };

  const signIn = () => {
    // Keyboards that complete an address leave a blank behind it.
    const trimmed = { ...credentials, email: credentials.email.trim() };
    const found = findProblem(trimmed);
    setProblem(found && { ...found, text: t(found.text) });
    if (found) {
      onRefused();
      return createAlert('error', t(found.text));
    }
    onChange(trimmed);
    return submit(
      async () => {
        const { masterToken, teamTokens, additionalAuth } = await login(trimmed);
        if (additionalAuth) onCodeNeeded();
        else await enterAccount(componentId, masterToken, teamTokens);
      },
      (error) => {
        onRefused();
        showFailure(error);
        setProblem({ field: 'password', text: getMessage(error) });
      },
    );
  };

  const signInWithApple = () =>
    submit(async () => {
      const credential = await appleAccount.signIn();
      if (!credential) return;
      const { token, signup: isNew } = await loginWithApple(credential);
      if (isNew) {
        await startSession({ masterToken: token });
        await push(componentId, signup({ step: 'team' }));
      } else {
        await enterAccount(componentId, token, (await getTeamTokens(token)).team_tokens);
      }
    }, showFailure);

  return (
    <>
      <TextField
        size="large"
        placeholder={t('Work email')}
        value={credentials.email}
        onChangeText={(email) => change({ email })}
        {...getMark('email')}
        inputMode="email"
        autoComplete="username"
        autoCapitalize="none"
        autoCorrect={false}
        returnKeyType="next"
        submitBehavior="submit"
        onSubmitEditing={() => passwordInput.current?.focus()}
      />
      <PasswordField
        ref={passwordInput}
        size="large"
        placeholder={t('Password')}
        value={credentials.password}
        onChangeText={(password) => change({ password })}
        {...getMark('password')}
        autoComplete="current-password"
        returnKeyType="go"
        onSubmitEditing={signIn}
      />
      <BusyButton size="large" loading={loading} onPress={signIn}>
        {t('Login')}
      </BusyButton>
      <View style={[styles.row, styles.others]}>
        <GoogleLogin text="Google" style={styles.half} />
        <MicrosoftLogin text="Microsoft" style={styles.half} />
      </View>
      {appleAccount.isAvailable() && <AppleLogin disabled={loading} onPress={signInWithApple} />}
      <BusyButton status="basic" appearance="outline" onPress={onWorkspacePress}>
        {t('Sign in with SSO/SAML')}
      </BusyButton>
      <View style={[styles.row, styles.links]}>
        <TextLink strong text={t('Create an account')} onPress={() => push(componentId, signup())} />
        <TextLink text={t('Forgot password?')} onPress={() => push(componentId, forgotPassword())} />
      </View>
    </>
  );
}

interface CodeLoginProps {
  componentId: string;
  credentials: Credentials;
  onBack: () => void;
}

function CodeLogin({ componentId, credentials, onBack }: CodeLoginProps) {
  const { t } = useTranslation('onboarding');
  const texts = useStyled(makeTexts);
  const { loading, submit } = useSubmit();
  const signIn = (token: string) =>
    submit(async () => {
      const { masterToken, teamTokens } = await loginWithCode({ token, ...credentials });
      await enterAccount(componentId, masterToken, teamTokens);
    }, showFailure);
  return (
    <>
      <Text style={texts.hint}>{t('Enter the token from your authenticator app')}</Text>
      <CodeInput cells={6} autoFocus onFill={signIn} style={styles.code} />
      {loading ? (
        <ActivityIndicator size="large" color={texts.spinner.color} />
      ) : (
        <BusyButton status="basic" appearance="ghost" onPress={onBack}>
          {t('Back')}
        </BusyButton>
      )}
    </>
  );
}

/** Of "acme", "acme.example.com" and the full address: "acme". */
const getWorkspaceName = (address: string) =>
  address
    .trim()
    .replace(/^https?:\/\//i, '')
    .split('.')[0]!;

interface WorkspaceLoginProps {
  address: string;
  onChange: (address: string) => void;
  onBack: () => void;
}

function WorkspaceLogin({ address, onChange, onBack }: WorkspaceLoginProps) {
  const { t } = useTranslation('onboarding');
  const { loading, submit } = useSubmit();
  const openLoginPage = () =>
    submit(
      async () => {
        const { saml_login_url } = await getSAMLUrl(getWorkspaceName(address));
        if (!saml_login_url) throw new Error('The workspace has no log-in page');
        await links.open(saml_login_url);
      },
      () => createToast('error', t('alerts.noSSOForUrl')),
    );
  return (
    <>
      <TextField
        size="large"
        placeholder={t('Workspace URL')}
        value={address}
        onChangeText={onChange}
        inputMode="url"
        autoCapitalize="none"
        autoCorrect={false}
        autoFocus
        returnKeyType="go"
        onSubmitEditing={openLoginPage}
      />
      <BusyButton size="large" loading={loading} onPress={openLoginPage}>
        {t('Get Login URL')}
      </BusyButton>
      <BusyButton size="large" status="basic" appearance="ghost" onPress={onBack}>
        {t('Back')}
      </BusyButton>
    </>
  );
}

function TextLink({ text, strong, onPress }: { text: string; strong?: boolean; onPress: () => void }) {
  const texts = useStyled(makeTexts);
  return (
    <Pressable
      role="link"
      onPress={() => {
        hideAlert();
        onPress();
      }}
      style={({ pressed }) => [styles.link, pressed && styles.pressed]}
    >
      <Text style={[texts.link, strong && texts.strong]}>{text}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  logo: { height: 72, alignItems: 'center', justifyContent: 'center' },
  row: { flexDirection: 'row', gap: 12 },
  others: { flexWrap: 'wrap', marginTop: 12 },
  half: { flexGrow: 1, flexBasis: '45%', minWidth: 'auto' },
  links: { flexWrap: 'wrap', justifyContent: 'space-between' },
  link: { minHeight: 44, justifyContent: 'center' },
  pressed: { opacity: 0.5 },
  code: { marginVertical: 12 },
});

const makeTexts = (theme: Theme) =>
  StyleSheet.create({
    hint: { textAlign: 'center', fontSize: 16, lineHeight: 22, color: theme['text-hint-color'] },
    spinner: { color: theme['color-primary-500'] },
    link: { fontSize: 15, color: theme['text-hint-color'] },
    strong: { fontSize: 16, fontWeight: '600', color: theme['text-primary-color'] },
  });
