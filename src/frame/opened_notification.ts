import { useEffect, useEffectEvent } from 'react';
import { switchTeam } from '@/domain/session/leave';
import { logError } from '@/core/log';
import { dismissAllModals, navigateToMyTasks, popToRoot } from '@/navigation/openers';
import { openPathname } from '@/domain/path_navigator';
import { delay } from '@/core/utils';
import { setDrawerVisible } from '@/domain/app/actions';
import { useNotificationProps } from '@/domain/notifications/presentation';
import { store } from '@/store';
import type { NotificationRecord } from '@/store/records';

// Screens need a moment to go before others come.
const POP_MS = 50;
const SCREEN_CHANGE_MS = 500;

async function follow(path: string, teamUrl: string | undefined): Promise<void> {
  setDrawerVisible(false);
  await dismissAllModals(true);
  if (!teamUrl || teamUrl === store.getState().auth.teamUrl) {
    popToRoot();
    await delay(POP_MS);
    await openPathname(path);
    return;
  }
  await delay(SCREEN_CHANGE_MS);
  navigateToMyTasks();
  await delay(SCREEN_CHANGE_MS);
  await switchTeam(teamUrl, path);
}

interface Props {
  notification: NotificationRecord;
  /** called once the user has been led to what the notification is about */
  onComplete: () => void;
}

/** Leads to what an opened notification is about, in its own team. */
export function CurrentNotification({ notification, onComplete }: Props) {
  const target = useNotificationProps(notification);
  const open = useEffectEvent(() => {
    const followed = target ? follow(target.url, target.teamUrl) : Promise.resolve();
    followed.catch((error) => logError('notification', error)).finally(onComplete);
  });
  useEffect(() => open(), [notification]);
  return null;
}
