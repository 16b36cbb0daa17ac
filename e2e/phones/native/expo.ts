import { absent, Emitter, silent, type Modules } from './modules';
import type { Native, PhoneFile, Push, Share } from './native';

const granted = async () => ({ granted: true, status: 'granted' });

/** The two systems keep what the service adds in different places. */
export const toNotification = ({ title, body, record }: Push, isAndroid: boolean) => {
  const payload = JSON.stringify(record);
  return {
    date: Date.now(),
    request: {
      identifier: 'a push',
      content: { title, body, data: isAndroid ? { payload } : {} },
      trigger: { type: 'push', ...(!isAndroid && { payload: { payload } }) },
    },
  };
};

/** The native modules of Expo. */
export function createExpoModules(native: Native): Modules {
  const { isAndroid, memory, answers, giveFile } = native;
  const { files } = memory;

  const toMedia = (picked: PhoneFile[] = []) => ({
    canceled: !picked.length,
    assets: picked.map(({ uri, name, type, size }) => ({
      uri,
      fileName: name,
      mimeType: type,
      fileSize: size,
    })),
  });
  const toDocuments = (picked: PhoneFile[] = []) => ({
    canceled: !picked.length,
    assets: picked.map(({ uri, name, type, size }) => ({ uri, name, mimeType: type, size })),
  });

  /** Android's own addresses of files hold a number in place of the name. */
  function toPayload(share: Share) {
    if ('text' in share) return { value: share.text, shareType: 'text', mimeType: 'text/plain' };
    const { uri, type, size } = share.file;
    const value = isAndroid ? `content://media/external/images/media/${size}` : uri;
    files.write(value, files.read(uri));
    const [kind = ''] = type.split('/');
    const kinds = ['image', 'video', 'audio', ...(isAndroid ? ['text'] : [])];
    return { value, shareType: kinds.includes(kind) ? kind : 'file', mimeType: type };
  }

  class Entry extends Emitter {
    constructor(readonly uri: string) {
      super();
    }
    validatePath() {}
    create() {}
    async copy(to: Entry) {
      // Java's addresses take fewer characters than a browser's.
      if (isAndroid && /[[\]|]/.test(to.uri)) throw new Error(`Illegal character in path: ${to.uri}`);
      files.write(to.uri, files.read(this.uri));
    }
    async base64() {
      return files.read(this.uri).toString('base64');
    }
  }

  class Recorder extends Emitter {
    uri: string | null = null;
    async prepareToRecordAsync() {}
    record() {}
    async stop() {
      this.uri = 'file:///cache/recording.m4a';
      files.write(this.uri, Buffer.from('a voice'));
    }
  }
  class Player extends Emitter {
    replace() {}
    setPlaybackRate() {}
    play() {
      this.emit('playbackStatusUpdate', { playing: true });
    }
    pause() {}
  }
  class Unused extends Emitter {}

  return {
    ...absent('NativeModulesProxy NativeUnimoduleProxy EXDevLauncher ExpoUpdates ExpoObserve ExpoGo'),

    ExponentConstants: {
      appOwnership: undefined,
      name: 'App',
      manifest: { version: '1.0.0', name: 'App', slug: 'app', scheme: 'zidorizu' },
    },
    ExpoApplication: {
      applicationId: 'app',
      applicationName: 'App',
      nativeApplicationVersion: '1.0.0',
      nativeBuildVersion: '1',
      androidId: 'this phone',
      getIosIdForVendorAsync: async () => 'this phone',
    },
    ExpoLocalization: {
      getLocales: () => [{ languageCode: 'en', languageTag: 'en-US' }],
      getCalendars: () => [{ timeZone: 'UTC' }],
    },
    ExpoCrypto: { randomUUID: () => crypto.randomUUID() },
    ExpoCryptoAES: { EncryptionKey: Unused, SealedData: Unused },
    ExpoSecureStore: {
      AFTER_FIRST_UNLOCK: 0,
      AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY: 1,
      ALWAYS: 2,
      WHEN_PASSCODE_SET_THIS_DEVICE_ONLY: 3,
      ALWAYS_THIS_DEVICE_ONLY: 4,
      WHEN_UNLOCKED: 5,
      WHEN_UNLOCKED_THIS_DEVICE_ONLY: 6,
      getValueWithKeyAsync: async (key: string) => memory.secure.get(key) ?? null,
      setValueWithKeyAsync: async (value: string, key: string) => void memory.secure.set(key, value),
      deleteValueWithKeyAsync: async (key: string) => void memory.secure.delete(key),
    },
    ExpoAppleAuthentication: isAndroid
      ? null
      : {
          async requestAsync() {
            const { appleAccount } = answers;
            if (!appleAccount) throw Object.assign(new Error('Canceled'), { code: 'ERR_REQUEST_CANCELED' });
            const { email, ...fullName } = appleAccount;
            return { user: 'apple', authorizationCode: 'code', identityToken: 'token', email, fullName };
          },
          getCredentialStateAsync: async () => 1,
        },

    ExponentImagePicker: {
      requestCameraPermissionsAsync: granted,
      launchCameraAsync: async () => toMedia(answers.camera && [answers.camera]),
      launchImageLibraryAsync: async () => toMedia(answers.gallery),
      async getPendingResultAsync() {
        const { lostPicture } = native;
        native.lostPicture = undefined;
        return lostPicture ? toMedia([lostPicture]) : null;
      },
    },
    ExpoDocumentPicker: { getDocumentAsync: async () => toDocuments(answers.documents) },
    FileSystem: {
      cacheDirectory: 'file:///cache/',
      documentDirectory: 'file:///documents/',
      FileSystemFile: class extends Entry {},
      FileSystemDirectory: class extends Entry {},
    },
    ExpoMediaLibraryNext: {
      requestPermissionsAsync: granted,
      Query: Unused,
      Album: Unused,
      Asset: class extends Emitter {
        static async create(uri: string) {
          giveFile('gallery', uri);
        }
      },
    },
    ExpoSharing: {
      shareAsync: async (uri: string) => giveFile('share sheet', uri),
      getSharedPayloads: () => native.shares.map(toPayload),
      // The copies that it makes bear the files' names.
      getResolvedSharedPayloadsAsync: async () =>
        native.shares.map((share) => {
          if ('text' in share) return { ...toPayload(share), contentUri: null };
          const contentUri = `file:///cache/shares/${encodeURIComponent(share.file.name)}`;
          files.write(contentUri, files.read(share.file.uri));
          return { ...toPayload(share), contentUri };
        }),
      clearSharedPayloads() {
        for (const share of native.shares) files.remove(toPayload(share).value);
        files.remove('/cache/shares');
        native.shares = [];
      },
    },

    ExpoNotificationsHandlerModule: {},
    ExpoNotificationPermissionsModule: { requestPermissionsAsync: granted },
    ExpoNotificationChannelManager: { setNotificationChannelAsync: async () => null },
    ExpoPushTokenManager: { getDevicePushTokenAsync: async () => 'this phone' },
    ExpoBadgeModule: { setBadgeCountAsync: async (count: number) => void (native.badge = count) },
    ExpoNotificationPresenter: { getPresentedNotificationsAsync: async () => [] },
    ExpoNotificationsEmitter: {
      getLastNotificationResponse: () =>
        native.tappedPush && {
          actionIdentifier: 'default',
          notification: toNotification(native.tappedPush, isAndroid),
        },
      clearLastNotificationResponse: () => void (native.tappedPush = null),
    },

    ExpoAudio: {
      ...silent('setAudioModeAsync'),
      requestRecordingPermissionsAsync: granted,
      AudioRecorder: Recorder,
      AudioPlayer: Player,
    },
    ExpoVideo: { VideoPlayer: Unused, VideoThumbnail: Unused },
    ExpoImage: { Image: Unused, prefetch: async () => true },
    ExpoClipboard: { isPasteButtonAvailable: false, setStringAsync: async () => true },
    ExpoLinking: {},
    // What the app asks for by `fetch` lies with other companies.
    ExpoFetchModule: {
      NativeResponse: Unused,
      NativeRequest: class extends Emitter {
        async start(url: string) {
          throw new Error(`${url} can't be reached`);
        }
        cancel() {}
      },
    },
  };
}
