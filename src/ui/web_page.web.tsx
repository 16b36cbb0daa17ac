import { useRef } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { alreadyTold } from '@/core/errors';
import { useTheme, type Theme } from '@/core/theme';
import { links } from '@/platform/links';
import { OpenOutsideIcon } from './icon';
import { NoEntries } from './no_entries';
import { useStyled } from './use_styled';
import { toWebAddress } from './web_address';
import type { WebPageProps } from './web_page';

const SANDBOX = 'allow-scripts allow-forms allow-popups allow-popups-to-escape-sandbox allow-presentation';

/** A page of the app's own address could read the session's tokens, so it is shown as a stranger. */
const getSandbox = (address: string) =>
  new URL(address).origin === window.location.origin ? SANDBOX : `${SANDBOX} allow-same-origin`;

/**
 * An outside page, with which the app never talks. It fills the place that it is given. Many pages refuse to be
 * shown in another one, and nobody can tell from outside: so a link opens the page beside the app.
 */
export function WebPage({ url, onLoad, autoFocus }: WebPageProps) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  const frame = useRef<HTMLIFrameElement>(null);
  const address = toWebAddress(url);
  if (!address)
    return <NoEntries showIcon={false} regularFontSize text="This is no address of a web page." />;
  const { host } = new URL(address);
  return (
    <View style={styles.page}>
      <iframe
        key={address}
        ref={frame}
        src={address}
        title={`Page of ${host}`}
        sandbox={getSandbox(address)}
        referrerPolicy="strict-origin-when-cross-origin"
        allow="fullscreen; encrypted-media; picture-in-picture"
        allowFullScreen
        onLoad={() => {
          if (autoFocus) frame.current?.focus();
          onLoad?.();
        }}
        style={{ flex: 1, minHeight: 0, width: '100%', border: 0, backgroundColor: '#fff' }}
      />
      <Pressable
        role="link"
        aria-label={`Open ${host} in a new tab`}
        onPress={() => void links.open(address).catch(alreadyTold)}
        style={({ pressed }) => [styles.link, pressed && styles.pressed]}
      >
        <Text numberOfLines={1} style={styles.host}>
          {host}
        </Text>
        <OpenOutsideIcon size={16} color={theme['text-hint-color']} />
      </Pressable>
    </View>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    page: { flex: 1, minHeight: 0 },
    link: {
      minHeight: 44,
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'space-between',
      gap: 8,
      paddingHorizontal: 16,
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: theme['border-basic-color-5'],
    },
    pressed: { backgroundColor: theme['background-basic-color-2'] },
    host: { flexShrink: 1, fontSize: 14, color: theme['text-hint-color'] },
  });
