import { useEffect, useEffectEvent, useState, type ReactNode } from 'react';
import { createAlert, createToast } from '@/core/alerts';
import { remoteLog } from '@/core/service_calls';
import {
  useUnreadChatMessageNotifications,
  useUnreadProjectsFlagNotifications,
} from '@/domain/notifications';
import { useMasterToken } from '@/domain/session/session';
import { appState } from '@/platform/app_state';
import { push } from '@/platform/push';
import type { PushMessage } from '@/platform/types';
import type { NotificationRecord } from '@/store/records';
import { registerDevice } from './registration';

export { removePushRegistration } from './registration';

interface Props {
  /** called with the notification that the user has tapped */
  onOpen: (notification: NotificationRecord) => void;
  children: ReactNode;
}

/** Brings the service's push messages to this device, and what is tapped of them into the app. */
export const NotificationsProvider = ({ onOpen, children }: Props) => (
  <>
    {push.isSupported && <PushNotificationsSubscribe onOpen={onOpen} />}
    {push.isSupported && <IconBadgeUpdater />}
    {children}
  </>
);

/** The notification that a message is about; nothing when its payload is none. */
export function readNotification({ payload }: PushMessage): NotificationRecord | undefined {
  try {
    const record = JSON.parse(payload ?? 'null');
    const isRecord = [record.id, record.type, record.action].every((field) => typeof field === 'string');
    return isRecord ? record : undefined;
  } catch {
    return undefined;
  }
}

/** What the log may say of a message: what people write stays out of it. */
function getLogged(message: PushMessage | undefined) {
  const { id, type, action } = (message && readNotification(message)) ?? {};
  return { id, type, action };
}

function PushNotificationsSubscribe({ onOpen }: Pick<Props, 'onOpen'>) {
  const deviceToken = useDeviceToken(usePermission());
  const masterToken = useMasterToken();
  useEffect(() => {
    if (deviceToken && masterToken) void registerDevice(deviceToken, masterToken);
  }, [deviceToken, masterToken]);

  const open = useEffectEvent((message: PushMessage) => {
    const notification = readNotification(message);
    if (!notification) return;
    onOpen(notification);
    push.dismiss([notification.id]);
  });
  const announce = useEffectEvent((message: PushMessage) => {
    if (!message.title || appState.get() !== 'active') return;
    createAlert('info', message.title, { secondaryContent: message.body, onPress: () => open(message) });
  });

  useEffect(() => {
    const launchedBy = push.takeTap();
    remoteLog('[PUSH NOTIFICATIONS] Opened from notification', getLogged(launchedBy));
    if (launchedBy) open(launchedBy);
    const stops = [
      push.onMessage((message) => announce(message)),
      push.onTap((message) => {
        remoteLog('[PUSH NOTIFICATIONS] Opened', getLogged(message));
        open(message);
      }),
    ];
    return () => stops.forEach((stop) => stop());
  }, []);
  return null;
}

function usePermission(): boolean {
  const [isGranted, setGranted] = useState(false);
  useEffect(() => {
    const answer = (granted: boolean) => {
      setGranted(granted);
      if (granted) return;
      const secondaryContent = 'You need to give notifications permission to receive push notifications';
      createToast('error', 'Permission Denied', { secondaryContent });
    };
    push.requestPermission().then(answer, () => answer(false));
  }, []);
  return isGranted;
}

const MOST_TRIES = 10;
const PAUSE_MS = 3000;

function useDeviceToken(isPermitted: boolean): string | undefined {
  const [token, setToken] = useState<string>();
  useEffect(() => {
    if (!isPermitted) return;
    let timer: ReturnType<typeof setTimeout>;
    let isGone = false;
    const ask = async (attempt: number) => {
      try {
        const found = await push.getToken();
        if (isGone) return;
        remoteLog('[PUSH NOTIFICATIONS] Token received');
        setToken(found);
      } catch {
        if (!isGone && attempt < MOST_TRIES) timer = setTimeout(ask, attempt * PAUSE_MS, attempt + 1);
      }
    };
    void ask(1);
    return () => {
      isGone = true;
      clearTimeout(timer);
    };
  }, [isPermitted]);
  return token;
}

/** The app's icon counts what flags a project, and the messages outside of projects. */
function IconBadgeUpdater() {
  const ofProjects = useUnreadProjectsFlagNotifications().data?.length ?? 0;
  const ofChats = useUnreadChatMessageNotifications().data?.length ?? 0;
  const count = ofProjects + ofChats;
  useEffect(() => {
    push.setBadge(count);
  }, [count]);
  return null;
}
