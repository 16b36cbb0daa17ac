import { memo } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { ThemeConstants, type Theme } from '@/core/theme';
import { useUser } from '@/domain/users/hooks';
import { userCard } from '@/navigation/layouts';
import { showOverlay } from '@/navigation/openers';
import type { Id, MessageRecord, UserRecord } from '@/store/records';
import type { StoredMessage } from '@/store/slices/messages';
import { AvatarBase } from '@/ui/avatar_base';
import { useStyled } from '@/ui/use_styled';
import { getUserFace } from '../people/avatars';
import { Divider } from './discussion_day';
import { MessageBubble } from './message_bubble';
import { MessagePinnedBy } from './status_widgets';

export interface MessageRowProps {
  message: StoredMessage;
  /** continues the row above, and so has no header */
  sameAsPrev: boolean;
  sameAsNext: boolean;
  /** begins a day */
  startsDay?: boolean;
  /** of notifications about this very message or its thread */
  unreadCount: number;
  isPinned: boolean;
  pinnedMessageBy?: Id | null;
  /** it stands in the field below */
  isEdited: boolean;
  botUseUserName?: boolean;
  systemAsAction?: boolean;
  smallActions?: boolean;
  /** marks on the faces who is there */
  showStatus?: boolean;
  isAuthorOnline?: boolean;
  /** of the author's status */
  authorEmoji?: string;
  containerStyle?: StyleProp<ViewStyle>;
  users?: readonly UserRecord[];
  timeFormat?: string;
  showThreadCTA?: boolean;
  onPress?: () => void;
  onMenu?: (message: MessageRecord) => void;
  onOpenFilePreview?: (fileId: Id) => void;
  onFileMenu?: (fileId: Id) => void;
  onThreadActivate?: (messageId: Id) => void;
  onSeenByPress?: (userIds: readonly Id[]) => void;
}

const APP_LOGO = require('../../domain/notifications/app_logo.png');

/** Lists draw this once for each message, and again only for one that has changed. */
export const MessageRow = memo(function MessageRow(props: MessageRowProps) {
  const styles = useStyled(makeStyles);
  const { message, sameAsPrev, sameAsNext, startsDay, isPinned, systemAsAction, containerStyle } = props;
  const isBand = systemAsAction && !!message.subtype;
  return (
    <View>
      {startsDay && <Divider day={message.created_at} />}
      {isPinned && <MessagePinnedBy pinnedBy={props.pinnedMessageBy} />}
      <View
        style={[
          styles.row,
          !sameAsPrev && styles.first,
          { paddingBottom: sameAsNext ? 2 : 10 },
          isBand && styles.band,
          props.unreadCount > 0 && styles.unread,
          props.isEdited && styles.edited,
          containerStyle,
        ]}
      >
        {!systemAsAction && (
          <View style={[styles.face, sameAsPrev && styles.noFace]}>{!sameAsPrev && <Face {...props} />}</View>
        )}
        <MessageBubble {...props} />
      </View>
    </View>
  );
});

function Face({ message, showStatus, isAuthorOnline }: MessageRowProps) {
  const { author, subtype, bot_name, bot_avatar } = message;
  const user = useUser(author);
  if (subtype || bot_name)
    return bot_avatar ? (
      <AvatarBase size={34} image={bot_avatar} />
    ) : (
      <AvatarBase size={34} imageSource={APP_LOGO} />
    );
  if (!user) return null;
  return (
    <AvatarBase
      {...getUserFace(user)}
      size={36}
      showStatus={showStatus}
      online={isAuthorOnline}
      onPress={() => void showOverlay(userCard({ userId: user.id }))}
    />
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    row: { flexDirection: 'row', gap: 8, paddingHorizontal: 16 },
    first: { paddingTop: 4 },
    face: { width: 40, height: 40 },
    noFace: { height: 0 },
    band: { paddingVertical: 10, backgroundColor: theme['background-basic-color-2'] },
    unread: { backgroundColor: 'rgba(233, 169, 47, 0.15)' },
    edited: { backgroundColor: ThemeConstants.colors.colorLightBeige },
  });
