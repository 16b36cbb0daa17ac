import Bugsnag from '@bugsnag/expo';
import * as Notifications from 'expo-notifications';
import { getPendingResultAsync } from 'expo-image-picker';
import { Platform } from 'react-native';
import type { CrashReportClient, DeviceFacts, FileSaverDoor, PushDoor, ShareIntakeDoor } from './types';

// The phones' doors, where what they ask of the system has gone wrong before. Tests otherwise get the browsers' twins.

const mockSource = { scriptURL: 'http://192.168.1.5:8081/index.bundle?platform=android' };
jest.mock('react-native-web/dist/index', () => ({
  TurboModuleRegistry: { get: () => ({ getConstants: () => mockSource }) },
}));
jest.mock('@bugsnag/expo', () => ({ __esModule: true, default: { start: jest.fn(), notify: jest.fn() } }));
jest.mock('expo-file-system', () => ({}));
jest.mock('expo-sharing', () => ({ getSharedPayloads: () => [] }));
jest.mock('expo-image-picker', () => ({ getPendingResultAsync: jest.fn() }));
jest.mock('expo-media-library', () => ({}));
const mockFiles = new Map<string, string>();
jest.mock('react-native-blob-util', () => {
  const cp = async (from: string, to: string) => void mockFiles.set(to, mockFiles.get(from)!);
  const exists = async (path: string) => mockFiles.has(path);
  const copyToMediaStore = ({ name }: { name: string }, folder: string, path: string) =>
    cp(path, `/${folder}/${name}`);
  const fs = { dirs: { LegacyDownloadDir: '/Download' }, exists, cp };
  return { __esModule: true, default: { fs, MediaCollection: { copyToMediaStore } } };
});
jest.mock('expo-notifications', () => ({
  AndroidImportance: { HIGH: 4 },
  setNotificationHandler() {},
  setNotificationChannelAsync: jest.fn(async () => null),
}));

beforeAll(() => {
  jest.replaceProperty(Platform, 'OS', 'android');
  jest.spyOn(Platform, 'Version', 'get').mockReturnValue(31);
});

it('knows the machine that a development build comes from, where the local service runs', () => {
  const load = () => {
    let device: DeviceFacts;
    jest.isolateModules(() => ({ device } = jest.requireActual('./device.ts')));
    return device!;
  };
  expect(load().developer).toBe('192.168.1.5');
  mockSource.scriptURL = 'file:///app/main.jsbundle';
  expect(load().developer).toBeUndefined();
});

it('has a channel for messages also where Android asks nobody for leave', async () => {
  const { push } = jest.requireActual<{ push: PushDoor }>('./push.ts');
  expect(await push.requestPermission()).toBe(true);
  expect(Notifications.setNotificationChannelAsync).toHaveBeenCalledWith('default', expect.anything());
});

it('takes in the picture of a camera behind which Android had ended the app', async () => {
  const { shareIntake } = jest.requireActual<{ shareIntake: ShareIntakeDoor }>('./share_intake.ts');
  const picture = { uri: 'file:///cache/1.jpeg', mimeType: 'image/jpeg', width: 1, height: 1 };
  jest.mocked(getPendingResultAsync).mockResolvedValueOnce({ canceled: false, assets: [picture] });
  expect(await shareIntake.take()).toEqual([{ data: picture.uri, mimeType: picture.mimeType }]);
  jest.mocked(getPendingResultAsync).mockResolvedValueOnce({ code: 'ERR', message: 'No picture' });
  expect(await shareIntake.take()).toEqual([]);
});

it('writes over no older download where Android has a plain folder for them', async () => {
  const { fileSaver } = jest.requireActual<{ fileSaver: FileSaverDoor }>('./file_saver.ts');
  jest.spyOn(Platform, 'Version', 'get').mockReturnValueOnce(28);
  mockFiles.set('/cache/Mai 1.2.pdf', 'new').set('/Download/Mai 1.2.pdf', 'old');
  const file = { uri: 'file:///cache/Mai%201.2.pdf', name: 'Mai 1.2.pdf', type: 'application/pdf' };
  await fileSaver.saveToDownloads!(file);
  expect(mockFiles.get('/Download/Mai 1.2.pdf')).toBe('old');
  expect(mockFiles.get('/Download/Mai 1.2 (1).pdf')).toBe('new');
});

it('lets only those errors out by themselves that may be reported', () => {
  const { crashReportClient } = jest.requireActual<{ crashReportClient: CrashReportClient }>(
    './crash_report_client.ts',
  );
  crashReportClient.start({ apiKey: 'k', appVersion: '1', mayReport: (error) => error !== 'known' });
  const { onError } = jest.mocked(Bugsnag.start).mock.lastCall![0] as {
    onError: (event: object) => boolean;
  };
  expect(onError({ unhandled: true, originalError: 'known' })).toBe(false);
  expect(onError({ unhandled: true, originalError: 'new' })).toBe(true);
  expect(onError({ unhandled: false, originalError: 'known' })).toBe(true);
});
