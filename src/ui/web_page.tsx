import { StyleSheet } from 'react-native';
import { WebView } from 'react-native-webview';
import { config } from '@/core/config';
import { NoEntries } from './no_entries';
import { toWebAddress } from './web_address';

export interface WebPageProps {
  url: string;
  onLoad?: () => void;
  /** gives the page the focus */
  autoFocus?: boolean;
}

/** An outside page, with which the app never talks. It fills the place that it is given. */
export function WebPage({ url, onLoad, autoFocus = false }: WebPageProps) {
  const address = toWebAddress(url);
  if (!address)
    return <NoEntries showIcon={false} regularFontSize text="This is no address of a web page." />;
  return (
    <WebView
      // Players of videos ask from where they are shown.
      source={{ uri: address, headers: { Referer: `https://${config.APP_DOMAIN}/` } }}
      originWhitelist={['http://*', 'https://*', 'about:*']}
      onLoad={onLoad}
      keyboardDisplayRequiresUserAction={!autoFocus}
      hideKeyboardAccessoryView
      allowsInlineMediaPlayback
      allowsFullscreenVideo
      allowFileAccess={false}
      bounces={false}
      style={styles.page}
    />
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: 'transparent' } });
