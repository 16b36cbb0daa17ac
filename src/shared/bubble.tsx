import {
  useUnreadDocNotificationsByAssociationId,
  useUnreadNotificationsByAssociationId,
} from '@/domain/notifications';
import { Bubble, type BubbleLook } from '@/ui/count_bubble';

export interface NotificationsBubbleProps extends BubbleLook {
  count?: number;
  /** a task, project, chat or other record, whose unread notifications are counted */
  associationId?: string;
  docId?: string;
}

function BubbleByAssociationId({ id, ...look }: BubbleLook & { id: string }) {
  return <Bubble {...look} count={useUnreadNotificationsByAssociationId(id).data?.length} />;
}

function BubbleByDocId({ id, ...look }: BubbleLook & { id: string }) {
  return <Bubble {...look} count={useUnreadDocNotificationsByAssociationId(id).data?.length} />;
}

/** The count that is given, else the number of the record's unread notifications. */
export function NotificationsBubble({ count, associationId, docId, ...look }: NotificationsBubbleProps) {
  if (count) return <Bubble {...look} count={count} />;
  if (associationId) return <BubbleByAssociationId {...look} id={associationId} />;
  return docId ? <BubbleByDocId {...look} id={docId} /> : null;
}
