import { absent, silent, type Modules } from './modules';
import type { Native } from './native';

const constants = (values: object) => ({ getConstants: () => values });
const isReducedMotion = (answer: (isReduced: boolean) => void) => answer(false);

/** The native modules of React Native itself, and of the libraries that are made like them. */
export function createReactNativeModules(native: Native): Modules {
  const { isAndroid, memory, screen, places, network, tell, answers, given, giveFile } = native;
  const { width, height, scale, insets } = screen;
  const size = { width, height, scale, fontScale: 1 };
  const pixels = { ...size, width: width * scale, height: height * scale, densityDpi: 480 };

  async function exchange(id: number, request: Parameters<typeof network.send>[0]) {
    try {
      const { status, headers, content } = await network.send(request);
      tell('didReceiveNetworkResponse', [id, status, headers, request.url]);
      tell('didReceiveNetworkData', [id, String(content)]);
      tell('didCompleteNetworkResponse', [id, null, false]);
    } catch (error) {
      tell('didCompleteNetworkResponse', [id, String(error), false]);
    }
  }
  let requests = 0;
  const Networking = {
    ...silent('abortRequest clearCookies'),
    sendRequest: isAndroid
      ? (method: string, url: string, id: number, headers: [string, string][], body: any) =>
          void exchange(id, { method, url, headers: Object.fromEntries(headers), body })
      : ({ data, ...request }: any, answer: (id: number) => void) => {
          answer(++requests);
          void exchange(requests, { ...request, body: data });
        },
  };

  async function download(
    { path }: { path: string },
    _task: string,
    method: string,
    url: string,
    headers: Record<string, string>,
    _body: unknown,
    answer: (error: string | null, kind?: string, path?: string, info?: object) => void,
  ) {
    try {
      const received = await network.send({ method, url, headers });
      memory.files.write(path, received.content);
      answer(null, 'path', path, { status: received.status, headers: received.headers });
    } catch (error) {
      answer(String(error));
    }
  }

  const askForDate = async () => {
    const timestamp = answers.date?.getTime();
    return timestamp ? { action: 'dateSetAction', timestamp, utcOffset: 0 } : { action: 'dismissedAction' };
  };
  const animations = {
    ...silent(`
      createAnimatedNode connectAnimatedNodes disconnectAnimatedNodes connectAnimatedNodeToView
      disconnectAnimatedNodeFromView dropAnimatedNode restoreDefaultValues getValue setAnimatedNodeValue
      addAnimatedEventToView removeAnimatedEventFromView startListeningToAnimatedNodeValue
      stopListeningToAnimatedNodeValue stopAnimation
    `),
    queueAndExecuteBatchedOperations: undefined,
    startAnimatingNode: (_id: number, _node: number, _how: object, answer: (end: object) => void) =>
      native.later(() => answer({ finished: true })),
  };
  const links = {
    getInitialURL: async () => native.startLink,
    openURL: async (url: string) => void given.push(`browser: ${url}`),
  };
  const picker = { open: askForDate, dismiss: async () => false };

  return {
    ...absent(`
      PlatformLocalStorage RNC_AsyncSQLiteDBStorage AsyncRocksDBStorage DevSettings DevMenu RedBox LogBox
    `),

    PlatformConstants: {
      ...constants({
        interfaceIdiom: 'phone',
        osVersion: '18.2',
        systemName: 'iOS',
        Version: 35,
        uiMode: 'normal',
      }),
      forceTouchAvailable: undefined,
    },
    DeviceInfo: constants({
      isEdgeToEdge: true,
      Dimensions: {
        window: size,
        screen: size,
        windowPhysicalPixels: pixels,
        screenPhysicalPixels: pixels,
      },
    }),
    SourceCode: constants({ scriptURL: 'file:///main.jsbundle' }),
    I18nManager: constants({ isRTL: false, doLeftAndRightSwapInRTL: true }),
    Appearance: { getColorScheme: () => 'light' },
    AppState: {
      ...constants({ initialAppState: 'active' }),
      getCurrentAppState: (answer: Function) => answer({ app_state: 'active' }),
    },
    AccessibilityInfo: { ...silent('announceForAccessibility'), isReduceMotionEnabled: isReducedMotion },
    AccessibilityManager: {
      ...silent('announceForAccessibility'),
      getCurrentReduceMotionState: isReducedMotion,
    },
    StatusBarManager: {
      ...constants({ HEIGHT: insets.top }),
      ...silent('setStyle setHidden setColor setTranslucent setNetworkActivityIndicatorVisible'),
    },
    KeyboardObserver: {},
    NativeAnimatedModule: animations,
    NativeAnimatedTurboModule: animations,
    AlertManager: {},
    ShareModule: {},
    ActionSheetManager: {
      showShareActionSheetWithOptions({ url }: { url: string }, _fail: Function, answer: Function) {
        giveFile('share sheet', url);
        answer(true, 'com.apple.CloudDocsUI.SaveToFiles');
      },
    },
    DialogManagerAndroid: {},
    PermissionsAndroid: {
      shouldShowRequestPermissionRationale: async () => false,
      requestPermission: async () => 'granted',
    },
    SoundManager: silent('playTouchSound'),
    DeviceEventManager: { invokeDefaultBackPressHandler: () => native.setInFront(false) },
    LinkingManager: links,
    IntentAndroid: links,

    Networking,
    WebSocketModule: {
      connect: (url: string, _protocols: unknown, _options: unknown, id: number) =>
        network.openSocket(url, id),
      send: network.sendBySocket,
      close: (_code: number, _reason: string, id: number) => network.closeSocket(id),
    },
    BlobModule: {
      ...constants({ BLOB_URI_SCHEME: 'blob', BLOB_URI_HOST: null }),
      ...silent('addNetworkingHandler createFromParts'),
    },
    FileReaderModule: {},
    ImageLoader: {},

    NativeDOMCxx: places.dom,
    NativeMicrotasksCxx: { queueMicrotask },
    NativeIdleCallbacksCxx: {
      requestIdleCallback: (run: Function) =>
        void native.later(() => run({ didTimeout: false, timeRemaining: () => 20 })),
    },
    NativePerformanceCxx: {
      ...silent('reportMark reportMeasure getMarkTime clearMarks clearMeasures'),
      now: () => performance.now(),
    },
    FrameRateLogger: silent('beginScroll endScroll'),
    // Whether something of React Native is switched on. Without an answer it is as its makers have it.
    NativeReactNativeFeatureFlagsCxx: silent(`
      cxxNativeAnimatedEnabled defaultTextToOverflowHidden enableImperativeFocus enableIntersectionObserverByDefault
      enableMutationObserverByDefault enableNativeCSSParsing enableNativeViewPropTransformations
      enablePreparedTextLayout shouldPressibilityUseW3CPointerEventsForHover
    `),

    RNCAsyncStorage: {
      multiGet: (keys: string[], answer: Function) =>
        answer(
          null,
          keys.map((key) => [key, memory.storage.get(key) ?? null]),
        ),
      multiSet: (pairs: [string, string][], answer: Function) => {
        for (const [key, value] of pairs) memory.storage.set(key, value);
        answer(null);
      },
      multiRemove: (keys: string[], answer: Function) => {
        for (const key of keys) memory.storage.delete(key);
        answer(null);
      },
    },
    RNCNetInfo: { ...silent('configure'), getCurrentState: async () => network.describe() },
    RNCSafeAreaContext: constants({
      initialWindowMetrics: {
        frame: { x: 0, y: 0, width, height },
        insets,
      },
    }),
    RNGestureHandlerModule: {
      ...silent(`
        createGestureHandler attachGestureHandler updateGestureHandler dropGestureHandler flushOperations
      `),
      install: () => true,
    },
    RNSModule: {},
    RNCWebViewModule: { isFileUploadSupported: async () => true },
    RNEdgeToEdge: null,
    KeyboardController: {
      ...silent('preload setDefaultMode setInputMode setFocusTo dismiss'),
      viewPositionInWindow: async (tag: number) => places.find({ tag }),
    },
    RNCDatePicker: picker,
    RNCTimePicker: picker,
    RNCMaterialDatePicker: picker,
    RNCMaterialTimePicker: picker,
    ReactNativeBlobUtil: {
      ...constants({ DocumentDir: '/documents', CacheDir: '/cache' }),
      ...silent('enableProgressReport'),
      fetchBlob: (...args: Parameters<typeof download>) => void download(...args),
      fetchBlobForm: undefined,
      // Unlike others an address that isn't encoded, of which a question mark ends the path.
      presentPreview: async (address: string) =>
        giveFile('viewer', address.replace('file://', '').replace(/\?.*/, '')),
      actionViewIntent: async (path: string) => giveFile('viewer', path),
      copyToMediaStore: async (_entry: object, folder: string, path: string) => giveFile(folder, path),
      mkdir: async () => true,
      unlink: (path: string, answer: Function) => {
        memory.files.remove(path);
        answer(null, true);
      },
    },
  };
}
