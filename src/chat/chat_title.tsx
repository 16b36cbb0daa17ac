import { StyleSheet, Text, View } from 'react-native';
import { getHeaderTextStyle, MOST_TOP_BAR_GROWTH, ThemeConstants, useTheme } from '@/core/theme';
import { getMemberIds, useChat, useChatTitle } from '@/domain/discussions/hooks';
import { useCurrentUserId, useResolvedUsers, useUsersOnlineStatus } from '@/domain/users/hooks';
import type { DiscussionRecord, Id } from '@/store/records';

export interface ChatTitleProps {
  chatId: Id;
  /** with the layout of a top bar, and a dot that tells who is there */
  header?: boolean;
}

/** A chat's name or its people. */
export function ChatTitle({ chatId, header }: ChatTitleProps) {
  const color = useTheme()['text-basic-color'];
  const title = useChatTitle(chatId);
  const chat = useChat(chatId);
  if (!header) return title;
  return (
    <View style={styles.row}>
      {chat && (chat.is_self || chat.type === 'direct') && <PresenceDot members={chat.members} />}
      <Text
        role="heading"
        numberOfLines={1}
        maxFontSizeMultiplier={MOST_TOP_BAR_GROWTH}
        style={[getHeaderTextStyle(), styles.title, { color }]}
      >
        {title}
      </Text>
    </View>
  );
}

/** Whether anybody else of the chat is there; alone, the user. */
function PresenceDot({ members }: Pick<DiscussionRecord, 'members'>) {
  const userId = useCurrentUserId();
  const others = useResolvedUsers(getMemberIds(members)).filter(({ id }) => id !== userId);
  const watched = others.length ? others.map(({ id }) => id) : userId ? [userId] : [];
  const isOnline = useUsersOnlineStatus(watched).some(({ online }) => online);
  const { colorPersianGreen, colorCloud } = ThemeConstants.colors;
  return (
    <View
      role="img"
      aria-label={isOnline ? 'Online' : 'Offline'}
      style={[styles.dot, { backgroundColor: isOnline ? colorPersianGreen : colorCloud }]}
    />
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', flexShrink: 1, minWidth: 0 },
  dot: { width: 7, height: 7, marginTop: 2, marginRight: 12, borderRadius: 4 },
  title: { flexShrink: 1 },
});
