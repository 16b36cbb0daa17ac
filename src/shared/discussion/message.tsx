import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { isSameTimeRange, isSameUser } from '@/domain/messages/association';
import { useUnreadNotificationsByAssociationId } from '@/domain/notifications';
import { useUser, useUserIsOnline } from '@/domain/users/hooks';
import { useActiveUserStatus } from '@/domain/users/statuses';
import type { Id, LabelRecord, MessageRecord, UserRecord } from '@/store/records';
import { MessageRow } from './message_row';

export interface MessageProps {
  currentMessage?: MessageRecord;
  /** the one drawn above */
  previousMessage?: MessageRecord;
  /** the one drawn below */
  nextMessage?: MessageRecord;
  showDay?: boolean;
  renderDay?: (props: MessageProps) => ReactNode;
  containerStyle?: StyleProp<ViewStyle>;
  pinnedMessage?: Id | null;
  pinnedMessageBy?: Id | null;
  botUseUserName?: boolean;
  systemAsAction?: boolean;
  smallActions?: boolean;
  showStatus?: boolean;
  editingMessageId?: Id | null;
  onOpenFilePreview?: (fileId: Id) => void;
  /** a tap on the text */
  onPress?: () => void;
  onThreadActivate?: (messageId: Id) => void;
  onSeenByPress?: (userIds: readonly Id[]) => void;
  /** the link to the thread */
  showThreadCTA?: boolean;
  users?: readonly UserRecord[];
  userLabels?: readonly LabelRecord[];
  timeFormat?: string;
}

const getHidden = ({ hidden = [] }: MessageRecord) => (hidden ?? []).join();

/** Whether two neighbours are drawn as one: what one sender has said to the same people at about the same time. */
export const isSameGroup = (message: MessageRecord, other: MessageRecord | undefined): boolean =>
  !!other &&
  isSameUser(message, other) &&
  isSameTimeRange(message, other) &&
  getHidden(message) === getHidden(other);

/** A message by itself. Lists draw its row directly, since they look at the notifications once for all. */
export function Message(props: MessageProps) {
  const {
    currentMessage,
    previousMessage,
    nextMessage,
    showDay = true,
    renderDay,
    pinnedMessage,
    editingMessageId,
    userLabels: _userLabels,
    ...look
  } = props;
  const author = useUser(currentMessage?.author);
  const emoji = useActiveUserStatus(author?.user_id)?.emoji;
  const isOnline = useUserIsOnline(author?.id);
  const unread = useUnreadNotificationsByAssociationId(currentMessage?.id ?? '').data;
  if (!currentMessage) return null;
  return (
    <>
      {showDay && currentMessage.created_at ? renderDay?.(props) : null}
      <MessageRow
        {...look}
        message={currentMessage}
        sameAsPrev={isSameGroup(currentMessage, previousMessage)}
        sameAsNext={isSameGroup(currentMessage, nextMessage)}
        isAuthorOnline={isOnline}
        authorEmoji={emoji}
        unreadCount={unread?.length ?? 0}
        isPinned={!!pinnedMessage && pinnedMessage === currentMessage.id}
        isEdited={!!editingMessageId && editingMessageId === currentMessage.id}
      />
    </>
  );
}
