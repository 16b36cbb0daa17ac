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
  return (
    <WebView
      ref={view}
      source={{ uri: url }}
      onShouldStartLoadWithRequest={(request) => request.isTopFrame === false || isEditor(request.url)}
      onLoad={() => {
        if (hasLoaded.current) onLost();
        else onLoad();
        hasLoaded.current = true;
      }}
      onMessage={({ nativeEvent }) => isEditor(nativeEvent.url) && onMessage(nativeEvent.data)}
      onError={onLost}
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
