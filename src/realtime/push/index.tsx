import type { ReactNode } from 'react';
import type { NotificationRecord } from '@/store/records';

interface Props {
  /** called with the notification that the user has tapped */
  onOpen: (notification: NotificationRecord) => void;
  children: ReactNode;
}

// TODO: register this device for push messages, and report those that are tapped.
export const NotificationsProvider = ({ children }: Props) => children;
