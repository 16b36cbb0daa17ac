import { render } from '@testing-library/react';
import type { WebView } from 'react-native-webview';

// What phones show, in a web view that the test speaks for.
const { EditorPage } = jest.requireActual<typeof import('./editor_page')>('./editor_page.tsx');

let view: React.ComponentProps<typeof WebView>;
jest.mock('react-native-webview', () => ({
  WebView: (props: typeof view) => {
    view = props;
    return null;
  },
}));

const url = 'https://app.test/doc-mobile';
const nativeEvent = { url } as any;
const page: { isKnownToApp?: boolean; ReactNativeWebView: object } = {
  ReactNativeWebView: {
    postMessage: (data: string) => view.onMessage!({ nativeEvent: { url, data } } as any),
  },
};
function load(isNew: boolean) {
  if (isNew) delete page.isKnownToApp;
  new Function('window', view.injectedJavaScript!)(page);
  view.onLoad!({ nativeEvent } as any);
}

const onLoad = jest.fn();
const onLost = jest.fn();
beforeEach(() => {
  jest.clearAllMocks();
  render(
    <EditorPage
      url={url}
      title="Doc"
      provideController={() => {}}
      onLoad={onLoad}
      onMessage={() => {}}
      onLost={onLost}
      onWriting={() => {}}
    />,
  );
});

it('is built anew when its page has loaded a second time, not when the page only says so again', () => {
  load(true);
  load(false);
  expect([onLoad.mock.calls.length, onLost.mock.calls.length]).toEqual([1, 0]);
  load(true);
  expect([onLoad.mock.calls.length, onLost.mock.calls.length]).toEqual([1, 1]);
});

it('is lost when the service answers with an error, not when it does so for a picture', () => {
  view.onHttpError!({ nativeEvent: { url: 'https://app.test/picture', statusCode: 404 } } as any);
  expect(onLost).not.toHaveBeenCalled();
  view.onHttpError!({ nativeEvent: { url, statusCode: 502 } } as any);
  expect(onLost).toHaveBeenCalledTimes(1);
});
