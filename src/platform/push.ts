import * as Notifications from 'expo-notifications';
import { Platform } from 'react-native';
import type { PushDoor, PushMessage } from './types';

// The app shows what arrives while it is open by itself.
Notifications.setNotificationHandler({
  handleNotification: async () => ({
    shouldShowBanner: false,
    shouldShowList: false,
    shouldPlaySound: false,
    shouldSetBadge: false,
  }),
});

/** iPhones keep what the service adds beside the message's own fields, Android within its content. */
function readPayload({ trigger, content }: Notifications.NotificationRequest): string | undefined {
  const added = trigger && 'payload' in trigger ? trigger.payload : undefined;
  const payload = added?.payload ?? content.data?.payload;
  return typeof payload === 'string' ? payload : undefined;
}

const read = ({ request }: Notifications.Notification): PushMessage => ({
  title: request.content.title ?? undefined,
  body: request.content.body ?? undefined,
  payload: readPayload(request),
});

/** The system has ids of its own for what it shows. Ours may stand in theirs, in its tag or in the payload. */
function getNotificationIds({ request }: Notifications.Notification): unknown[] {
  const { identifier } = request;
  const tag = /[?&]tag=([^&]*)/.exec(identifier)?.[1];
  return [identifier, tag && decode(tag), readId(readPayload(request))];
}

function decode(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

function readId(payload = ''): unknown {
  try {
    return JSON.parse(payload)?.id;
  } catch {
    return undefined;
  }
}

async function dismiss(notificationIds: readonly string[]): Promise<void> {
  const wanted = new Set<unknown>(notificationIds);
  const shown = await Notifications.getPresentedNotificationsAsync();
  const done = shown.filter((notification) => getNotificationIds(notification).some((id) => wanted.has(id)));
  await Promise.all(done.map(({ request }) => Notifications.dismissNotificationAsync(request.identifier)));
}

// Nobody can answer a tray that can't be tidied.
const ignore = () => {};

/** The system tells of a tap and also keeps it until it is cleared; whoever takes it first has it. */
function takeTap(): PushMessage | undefined {
  const tapped = Notifications.getLastNotificationResponse();
  if (!tapped) return undefined;
  Notifications.clearLastNotificationResponse();
  return read(tapped.notification);
}

export const push: PushDoor = {
  isSupported: Platform.OS === 'ios' || Platform.OS === 'android',
  async requestPermission() {
    if (Platform.OS === 'android') {
      // The one that app.json names: messages come through it, and without a channel Android doesn't ask.
      const importance = Notifications.AndroidImportance.HIGH;
      await Notifications.setNotificationChannelAsync('default', { name: 'Notifications', importance });
      if (Platform.Version < 33) return true;
    }
    const { granted, ios } = await Notifications.requestPermissionsAsync();
    return granted || ios?.status === Notifications.IosAuthorizationStatus.PROVISIONAL;
  },
  getToken: async () => String((await Notifications.getDevicePushTokenAsync()).data),
  onMessage(listener) {
    const subscription = Notifications.addNotificationReceivedListener((message) => listener(read(message)));
    return () => subscription.remove();
  },
  onTap(listener) {
    const subscription = Notifications.addNotificationResponseReceivedListener(() => {
      const tapped = takeTap();
      if (tapped) listener(tapped);
    });
    return () => subscription.remove();
  },
  takeTap,
  setBadge(count) {
    // Android counts by itself what its tray holds.
    if (Platform.OS === 'ios') Notifications.setBadgeCountAsync(count).catch(ignore);
  },
  dismiss: (notificationIds) => void dismiss(notificationIds).catch(ignore),
  dismissAll: () => void Notifications.dismissAllNotificationsAsync().catch(ignore),
};
