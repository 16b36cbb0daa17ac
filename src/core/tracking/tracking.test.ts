import { config } from '@/core/config';
import { storage } from '@/platform/storage';
import { connectTracking, setTrackingIdentifyDetails, trackEvent } from '.';

const log: unknown[][] = [];
const note =
  (name: string) =>
  async (...args: unknown[]) =>
    void log.push([name, ...args]);

beforeEach(() => {
  log.length = 0;
  Object.assign(config, { EVENTS_TRACKING_ENABLED: true, GA_TRACKING_ENABLED: true, INTERCOM_ENABLED: true });
  connectTracking({
    analytics: { setUserId: note('analytics user'), logEvent: note('analytics event') },
    supportChat: {
      logIn: note('log in'),
      logOut: note('log out'),
      updateUser: async ({ user_id, is_admin }) => void log.push(['update', user_id, is_admin]),
      logEvent: note('chat event'),
      showComposer: note('composer'),
    },
  });
});

const team = { id: 'team1', url: 'acme' };

it('hands an event to both services in their words', async () => {
  await trackEvent('SUBTASK.COMPLETE', { via: 'list' });
  await trackEvent('TASK.NAME_EDIT');
  expect(log).toEqual([
    ['analytics event', 'Subask_completed'],
    ['chat event', 'Subtask completed', { via: 'list' }],
  ]);
});

it('logs in to the support chat once, after logging out the device’s former user', async () => {
  jest.useFakeTimers();
  await storage.setItem('intercom_user_id', 'a1');
  setTrackingIdentifyDetails({ id: 'u2', user_id: 'a2', role: 'manager' }, team);
  await jest.advanceTimersByTimeAsync(999);
  expect(log).toEqual([['analytics user', 'u2'], ['log out']]);
  await jest.advanceTimersByTimeAsync(1);
  setTrackingIdentifyDetails({ id: 'u2', user_id: 'a2', role: 'manager' }, team);
  await jest.advanceTimersByTimeAsync(0);
  expect(log.slice(2)).toEqual([
    ['log in', { userId: 'a2', email: undefined }],
    ['update', 'a2', true],
    ['analytics user', 'u2'],
    ['update', 'a2', true],
  ]);
  expect(await storage.getItem('intercom_user_id')).toBe('a2');
  jest.useRealTimers();
});

it('sends nothing more once an excluded account has signed in', async () => {
  Object.assign(config, { EXCLUDED_ACCOUNTS: [/@own\.test$/] });
  setTrackingIdentifyDetails({ id: 'u3', email: 'qa@own.test' }, team);
  setTrackingIdentifyDetails({ id: 'u4', email: 'ann@else.test' }, team);
  await trackEvent('TASK.CREATE');
  expect(log).toEqual([]);
});
