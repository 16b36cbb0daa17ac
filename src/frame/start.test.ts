import { registerLayouts, type ScreenLayouts } from '@/navigation/layouts';
import * as ids from '@/navigation/screens';
import { host, setMotion } from '@/navigation';
import { secureStorage, storage } from '@/platform/storage';
import { startCrashReports } from '@/core/crash_reports';
import { store } from '@/store';
import { prepareStart, startApp } from './start';

const place = (name: string) => ({ component: { id: name, name } });

beforeAll(() => {
  setMotion(false);
  const names = [ids.APP_LOADING, ids.LOGIN, ids.MY_WORK, ids.SIDEBAR_ELEMENT, 'alerts'];
  names.forEach((name) => host.register(name, () => () => null));
  const screens = Object.fromEntries(names.map((name) => [name, () => place(name)]));
  registerLayouts({
    screens: screens as unknown as ScreenLayouts,
    parts: { sidebar: () => place(ids.SIDEBAR_ELEMENT), alertsOverlay: () => place('alerts') },
  });
});
beforeEach(() => localStorage.clear());

const getShown = () => [ids.LOGIN, ids.MY_WORK, ids.APP_LOADING, 'alerts'].filter((id) => host.isShown(id));

it('asks to sign in unless the whole session is there, and shows its overlays either way', async () => {
  await secureStorage.setItem('masterToken', 'm');
  await storage.setItem('teamUrl', 'acme');
  await startApp();
  expect(getShown()).toEqual([ids.LOGIN, ids.APP_LOADING, 'alerts']);
  expect(store.getState().auth.masterToken).toBeFalsy();

  await secureStorage.setItem('teamToken', 't');
  jest.spyOn(storage, 'getItem').mockRejectedValueOnce(new Error('locked'));
  await startApp();
  expect(getShown()).toEqual([ids.LOGIN, ids.APP_LOADING, 'alerts']);
});

it('opens My Work with the session of the last run', async () => {
  await secureStorage.setItem('masterToken', 'm');
  await secureStorage.setItem('teamToken', 't');
  await storage.setItem('teamUrl', 'acme');
  const setRoot = jest.spyOn(host, 'setRoot').mockImplementation(async () => {
    expect(store.getState().auth).toMatchObject({ masterToken: 'm', teamUrl: 'acme', teamToken: 't' });
  });
  await startApp();
  setRoot.mockRestore();
  await startApp();
  expect(getShown()).toEqual([ids.MY_WORK, ids.APP_LOADING, 'alerts']);
});

it('leaves nothing of the account of an earlier installation to who signs in now', async () => {
  // iPhones keep protected values when the app is deleted; all others go with it.
  await secureStorage.setItem('masterToken', 'm');
  await secureStorage.setItem('originAccount', JSON.stringify({ master_token: 'm', teams: [] }));
  await startApp();
  expect(await secureStorage.getItem('originAccount')).toBeNull();
});

it('tells crash reports which screens led up to them', async () => {
  const left: string[] = [];
  const leaveBreadcrumb = (text: string) => void left.push(text);
  startCrashReports({ start() {}, setUser() {}, send() {}, leaveBreadcrumb });
  prepareStart();
  await startApp();
  expect(left).toContain(ids.LOGIN);
});
