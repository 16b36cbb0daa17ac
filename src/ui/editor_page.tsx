import { useEffect, useEffectEvent, useRef } from 'react';
import { Keyboard, StyleSheet } from 'react-native';
import { WebView } from 'react-native-webview';
import { generateOnMessageFunction } from './editor_script';
import { useController, type ProvideController } from './use_controller';

export interface EditorPageProps {
  /** the only page that may be shown here, and whose messages count */
  url: string;
  title: string;
  provideController: ProvideController<{ send: (message: object) => void }>;
  onLoad: () => void;
  onMessage: (data: unknown) => void;
  /** The page has not loaded, has been ended by the system, or has loaded a second time. Build it anew. */
  onLost: () => void;
  /** whether the user can write: the keyboard is there, or in a browser the page has the focus */
  onWriting: (isWriting: boolean) => void;
}

// A web view tells more than once that it has loaded, also when the page only moves to a "#" of its own. But a page that
// has really loaded anew has lost this mark, and says so.
const NEW_PAGE = 'new page';
const TELL_OF_NEW_PAGE = `
  if (!window.isKnownToApp) window.ReactNativeWebView.postMessage('${NEW_PAGE}');
  window.isKnownToApp = true;
`;

/** A page of the web app that edits a text and talks with the app. */
export function EditorPage({
  url,
  provideController,
  onLoad,
  onMessage,
  onLost,
  onWriting,
}: EditorPageProps) {
  const view = useRef<WebView>(null);
  const hasLoaded = useRef(false);
  const isKnown = useRef(false);
  useController(provideController, {
    send: (message) => view.current?.injectJavaScript(generateOnMessageFunction(message)),
  });
  const tell = useEffectEvent(onWriting);
  useEffect(() => {
    const listeners = [
      Keyboard.addListener('keyboardDidShow', () => tell(true)),
      Keyboard.addListener('keyboardDidHide', () => tell(false)),
    ];
    return () => listeners.forEach((listener) => listener.remove());
  }, []);
  const isEditor = (address: string) => address.startsWith(url);
  const hear = (data: string) => {
    if (data !== NEW_PAGE) onMessage(data);
    else if (isKnown.current) onLost();
    else isKnown.current = true;
  };
  return (
    <WebView
      ref={view}
      source={{ uri: url }}
      onShouldStartLoadWithRequest={(request) => request.isTopFrame === false || isEditor(request.url)}
      onLoad={() => {
        if (!hasLoaded.current) onLoad();
        hasLoaded.current = true;
      }}
      injectedJavaScript={TELL_OF_NEW_PAGE}
      onMessage={({ nativeEvent }) => isEditor(nativeEvent.url) && hear(nativeEvent.data)}
      onError={onLost}
      onHttpError={({ nativeEvent }) => isEditor(nativeEvent.url) && onLost()}
      onContentProcessDidTerminate={onLost}
      onRenderProcessGone={onLost}
      hideKeyboardAccessoryView
      keyboardDisplayRequiresUserAction={false}
      allowFileAccess={false}
      bounces={false}
      style={styles.page}
    />
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: 'transparent' } });
