import { useRef, useState } from 'react';
import { Text, type TextInput } from 'react-native';
import { config } from '@/core/config';
import { useTheme } from '@/core/theme';
import { BusyButton } from '@/ui/busy_button';
import { TextField } from '@/ui/text_field';
import { FormHeader } from '../form_page';
import { validateName } from '@/core/utils/validators';

/** What of a text can stand in a web address: "Café & Söhne" gives "cafe-sohne". */
export const toTeamUrl = (text: string): string =>
  text
    .normalize('NFKD')
    .replace(/\p{M}/gu, '')
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '');

interface SignupTeamProps {
  busy: boolean;
  onSubmit: (team: { url: string; name: string }) => void;
}

export function SignupTeam({ busy, onSubmit }: SignupTeamProps) {
  const theme = useTheme();
  const urlInput = useRef<TextInput>(null);
  const [name, setName] = useState('');
  const [typedUrl, setTypedUrl] = useState<string>();
  // The address follows the name until the user gives it one of its own.
  const shownUrl = typedUrl ?? toTeamUrl(name);
  const url = toTeamUrl(shownUrl);
  const valid = validateName(name) && url !== '';
  const submit = () => {
    if (valid) onSubmit({ url, name: name.trim() });
  };
  return (
    <>
      <FormHeader title="Create your workspace">This is where your team plans and works together.</FormHeader>
      <TextField
        size="large"
        label="Workspace name"
        placeholder="Your team or company"
        value={name}
        onChangeText={setName}
        autoFocus
        autoComplete="organization"
        autoCapitalize="words"
        autoCorrect={false}
        returnKeyType="next"
        submitBehavior="submit"
        onSubmitEditing={() => urlInput.current?.focus()}
      />
      <TextField
        ref={urlInput}
        size="large"
        label="Workspace URL"
        placeholder="your-team"
        value={shownUrl}
        onChangeText={(text) => setTypedUrl(text.toLowerCase().replace(/[^a-z0-9-]/g, '-'))}
        onBlur={() => typedUrl === '' && setTypedUrl(undefined)}
        caption="Letters, digits and hyphens"
        accessoryRight={<Text style={{ color: theme['text-hint-color'] }}>.{config.APP_DOMAIN}</Text>}
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="off"
        inputMode="url"
        returnKeyType="go"
        onSubmitEditing={submit}
      />
      <BusyButton size="large" loading={busy} disabled={!valid} onPress={submit}>
        Create workspace
      </BusyButton>
    </>
  );
}
