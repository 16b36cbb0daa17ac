import { Text } from 'react-native';
import { config, isAndroid } from '@/core/config';
import { useTheme } from '@/core/theme';
import { browser } from '@/platform/browser';
import { links } from '@/platform/links';
import { BusyButton, type BusyButtonProps } from '@/ui/busy_button';
import { GoogleIcon, MicrosoftIcon } from '@/ui/icon';

// Both sign-ins end outside the app, on a page that leads back by a log-in link.

interface OutsideLoginProps extends Pick<BusyButtonProps, 'disabled' | 'style'> {
  text?: string;
}

/** The service reads from this which app to send the user back to. */
const getState = () => `isElectron=true|app_domain=${config.APP_DOMAIN}`;

const openOutside = (url: string) => links.open(url).catch(() => undefined); // the system says what it can't open

function openGoogle(): void {
  const url = `${config.HOST}/auth/google?${new URLSearchParams({ state: getState() })}`;
  if (isAndroid) openOutside(url);
  else browser.open(url).catch(() => openOutside(url));
}

function openMicrosoft(): void {
  const { HOST, CLIENT_ID } = config.MICROSOFT_CONFIG;
  const query = new URLSearchParams({
    response_type: 'code',
    scope: 'user.read offline_access openid profile email',
    client_id: CLIENT_ID,
    redirect_uri: `${config.HOST}/auth/microsoft/callback`,
    state: getState(),
  });
  openOutside(`${HOST}/common/oauth2/v2.0/authorize?${query}`);
}

const OutsideButton = (props: BusyButtonProps) => (
  <BusyButton status="basic" appearance="outline" {...props} />
);

export const GoogleLogin = ({ text = 'Sign in with Google', disabled, style }: OutsideLoginProps) => (
  <OutsideButton
    disabled={disabled}
    accessoryLeft={<GoogleIcon size={20} />}
    onPress={openGoogle}
    style={style}
  >
    {text}
  </OutsideButton>
);

export const MicrosoftLogin = ({ text = 'Sign in with Microsoft', disabled, style }: OutsideLoginProps) => (
  <OutsideButton
    disabled={disabled}
    accessoryLeft={<MicrosoftIcon size={20} />}
    onPress={openMicrosoft}
    style={style}
  >
    {text}
  </OutsideButton>
);

/** In the colours that its owner asks for: black on light pages, white on dark ones. */
export function AppleLogin({ disabled, onPress }: Pick<BusyButtonProps, 'disabled' | 'onPress'>) {
  const theme = useTheme();
  return (
    <BusyButton disabled={disabled} onPress={onPress} style={{ backgroundColor: theme['text-basic-color'] }}>
      <Text style={{ fontSize: 16, fontWeight: '600', color: theme['background-basic-color-1'] }}>
        Sign in with Apple
      </Text>
    </BusyButton>
  );
}
