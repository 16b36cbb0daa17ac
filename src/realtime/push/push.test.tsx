import { act, cleanup, render, waitFor } from '@testing-library/react';
import { subscribeToAlerts, type Alert } from '@/core/alerts';
import { AjaxService } from '@/core/request';
import { remoteLog } from '@/core/service_calls';
import { logout } from '@/domain/session/leave';
import { setMasterToken } from '@/domain/session/session';
import { Providers } from '@/frame/providers';
import { openAs } from '@/frame/test_app';
import { myWork } from '@/navigation/layouts';
import { push } from '@/platform/push';
import type { PushMessage } from '@/platform/types';
import { store } from '@/store';
import { NotificationsProvider, readNotification } from '.';

jest.mock('@/core/service_calls', () => ({
  ...jest.requireActual('@/core/service_calls'),
  remoteLog: jest.fn(),
}));

// Stands in for a phone: what its system would tell or be told.
const phone = {
  tap: undefined as PushMessage | undefined,
  badge: 0,
  tray: [] as string[],
  send: (_message: PushMessage) => {},
  tapWhileOpen: (_message: PushMessage) => {},
};
const listen = (event: 'send' | 'tapWhileOpen') => (listener: (message: PushMessage) => void) => {
  phone[event] = listener;
  return () => {};
};
Object.assign(push, {
  isSupported: true,
  requestPermission: async () => true,
  getToken: async () => 'this phone',
  onMessage: listen('send'),
  onTap: listen('tapWhileOpen'),
  takeTap: () => {
    const { tap } = phone;
    phone.tap = undefined;
    return tap;
  },
  setBadge: (count: number) => (phone.badge = count),
  dismiss: (ids: string[]) => (phone.tray = phone.tray.filter((id) => !ids.includes(id))),
  dismissAll: () => (phone.tray = []),
} satisfies typeof push);

const record = { id: 'n1', type: 'task', action: 'assign' };
const message = {
  title: 'New task',
  body: 'Call the baker',
  payload: JSON.stringify({ ...record, message: 'Call the baker' }),
};

const start = async () => {
  const onOpen = jest.fn();
  const service = await openAs('m_mara_demo', myWork);
  const draw = () =>
    render(
      <Providers>
        <NotificationsProvider onOpen={onOpen}>{null}</NotificationsProvider>
      </Providers>,
    );
  await act(async () => void draw());
  return { ...service, onOpen, draw };
};

it('takes off a device that an earlier start of the app has registered', async () => {
  const { world } = await openAs('m_mara_demo', myWork);
  world.pushDevices.push({ account: 'a_mara_demo', token: 'this phone' });
  act(logout);
  await waitFor(() => expect(world.pushDevices).toEqual([]));
});

it('registers the device for the account that is signed in, and for nobody afterwards', async () => {
  phone.tray = ['n1'];
  const { world, team } = await start();
  const forMara = { account: 'a_mara_demo', token: 'this phone' };
  await waitFor(() => expect(world.pushDevices).toEqual([forMara]));
  await waitFor(() => expect(phone.badge).toBeGreaterThan(0));

  const ana = world.accounts.get(team.members.get('m_ana_demo')!.user_id)!;
  await act(() => setMasterToken(world.accountToken(ana)));
  await waitFor(() => expect(world.pushDevices).toEqual([{ ...forMara, account: ana.id }]));

  // The sign-in screen takes the place of everything before the session ends.
  cleanup();
  act(logout);
  await waitFor(() => expect(world.pushDevices).toEqual([]));
  expect(phone).toMatchObject({ badge: 0, tray: [] });
});

it('registers again for the account that came back after another was refused', async () => {
  const { world, team } = await start();
  const forMara = { account: 'a_mara_demo', token: 'this phone' };
  await waitFor(() => expect(world.pushDevices).toEqual([forMara]));
  const { masterToken } = store.getState().auth;
  const ana = world.accounts.get(team.members.get('m_ana_demo')!.user_id)!;
  const path = 'users/me/push-notifications';
  await AjaxService({ method: 'post', url: 'test/disturb', data: { method: 'POST', path, status: 500 } });
  await act(() => setMasterToken(world.accountToken(ana)));
  await waitFor(() => expect(world.pushDevices).toEqual([]));
  await act(() => setMasterToken(masterToken!));
  await waitFor(() => expect(world.pushDevices).toEqual([forMara]));
});

it('opens the message that started the app, once', async () => {
  phone.tap = message;
  phone.tray = ['n1', 'n2'];
  const { onOpen, draw } = await start();
  expect(onOpen.mock.calls).toMatchObject([[record]]);
  expect(phone.tray).toEqual(['n2']);
  phone.tapWhileOpen(message);
  const logged = jest.mocked(remoteLog).mock.calls.filter(([line]) => line.includes('Opened'));
  expect(logged.slice(-2).map(([, extra]) => extra)).toEqual([record, record]); // nothing that somebody wrote
  cleanup();
  await act(async () => void draw());
  expect(onOpen).toHaveBeenCalledTimes(2);
});

it('announces what arrives while the app is open', async () => {
  const { onOpen } = await start();
  const alerts: Alert[] = [];
  const stop = subscribeToAlerts((alert) => alerts.push(alert));
  phone.send({ payload: message.payload });
  phone.send(message);
  stop();
  expect(alerts).toMatchObject([{ kind: 'info', text: 'New task', secondaryContent: 'Call the baker' }]);
  expect(onOpen).not.toHaveBeenCalled();
  alerts[0]!.onPress!();
  expect(onOpen.mock.calls).toMatchObject([[record]]);
});

it.each([undefined, '', 'null', '{', '[]', '"n1"', '{"id":1,"type":"task","action":"assign"}'])(
  'finds no notification in the payload %s',
  (payload) => expect(readNotification({ ...message, payload })).toBeUndefined(),
);
