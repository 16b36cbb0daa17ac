import { useRef, useState } from 'react';
import { StyleSheet, Text, View, type FlatList, type ListRenderItemInfo } from 'react-native';
import { useTheme, type Theme } from '@/core/theme';
import { useUserLabels } from '@/domain/labels';
import { NO_ITEMS } from '@/domain/list_selector';
import { useUnreadNotificationsQuery } from '@/domain/notifications';
import { openUrl } from '@/domain/path_navigator';
import type { Id, NotificationRecord, UserRecord } from '@/store/records';
import type { StoredMessage } from '@/store/slices/messages';
import { Failed } from '@/ui/failed';
import { openFile } from '../files/open_file';
import { FileUploadProgress } from '../files/upload_progress';
import { ChatIcon } from '@/ui/icon';
import { KeyboardAvoidingContainer } from '@/ui/keyboard_avoiding_container';
import { MessagePlaceholder } from '@/ui/message_placeholder';
import { useStyled } from '@/ui/use_styled';
import { Composer } from './composer';
import { isNewDay } from './discussion_day';
import { MeetingBanner } from './meeting_banner';
import { getMentionWords } from './mention_texts';
import { isSameGroup } from './message';
import { MessageAnnouncer } from './message_announcer';
import { MessageList } from './message_list';
import { useMessageMenu } from './message_menu';
import { MessageRow } from './message_row';
import { MessageSeener } from './message_seener';
import { TypingPersons } from './typing_persons';
import { useEditedMessage } from './use_edited_message';
import { useFileMenu } from './use_file_menu';
import { useMessages } from './use_messages';
import { usePostMessage } from './use_post_message';
import { usePresence } from './use_presence';
import { showSeenBy } from './users_list';

export interface DiscussionProps {
  /** of the chat, the parent message, the task or the file, or the key of a doc's comments */
  id: Id;
  type: 'chat' | 'project' | 'thread' | 'task' | 'file' | 'doc';
  /** whom mentions can name */
  users?: readonly UserRecord[];
  docId?: Id;
  excludeRemoved?: boolean;
  hideSystem?: boolean;
  markAsRead?: boolean;
  showStatus?: boolean;
  botUseUserName?: boolean;
  systemAsAction?: boolean;
  smallActions?: boolean;
  pinnedMessage?: Id | null;
  pinnedMessageBy?: Id | null;
  placeholderCount?: number;
  emptyText?: string;
  inputPlaceholder?: string;
  inverted?: boolean;
  refreshBottomOffset?: number;
  canHideFromGuests?: boolean;
  allowedSpecialSuggestions?: readonly string[];
  /** the host shows its own banner of uploads */
  disableProgressBar?: boolean;
  webexJoinUrl?: string | null;
  zoomJoinUrl?: string | null;
  /** opens a message's thread */
  onThreadActivate?: (messageId: Id) => void;
  onNewMessage?: () => void;
}

/** How many unread notifications are about each record, its comments included. */
function countUnread(notifications: readonly NotificationRecord[]): ReadonlyMap<Id, number> {
  const counts = new Map<Id, number>();
  for (const { is_read, association } of notifications) {
    if (is_read) continue;
    for (const id of new Set([association?.id, association?.chat_id]))
      if (id) counts.set(id, (counts.get(id) ?? 0) + 1);
  }
  return counts;
}

/** Messages with a field to write the next one: in chats, projects, threads, and under tasks, files and docs. */
export function Discussion({
  id,
  type,
  users = NO_ITEMS,
  docId,
  excludeRemoved,
  hideSystem,
  markAsRead = true,
  showStatus = true,
  botUseUserName,
  systemAsAction,
  smallActions,
  pinnedMessage,
  pinnedMessageBy,
  placeholderCount = 8,
  emptyText = 'Post a message by typing below.',
  inputPlaceholder = 'Post a message…',
  inverted = true,
  refreshBottomOffset = 30,
  canHideFromGuests,
  allowedSpecialSuggestions,
  disableProgressBar,
  webexJoinUrl,
  zoomJoinUrl,
  onThreadActivate,
  onNewMessage,
}: DiscussionProps) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  const userLabels = useUserLabels().data ?? NO_ITEMS;
  const words = getMentionWords(users, userLabels);
  const place = useMessages({ id, type, excludeRemoved, hideSystem });
  const { messages } = place;
  const edited = useEditedMessage({ id, type }, words);
  const unreadCounts = useUnreadNotificationsQuery({ select: countUnread }).data;
  const presence = usePresence(messages);
  const [room, setRoom] = useState(Infinity);

  const list = useRef<FlatList<StoredMessage>>(null);
  const postMessage = usePostMessage({
    id,
    type,
    docId,
    words,
    onNewMessage() {
      onNewMessage?.();
      list.current?.scrollToOffset({ offset: 0, animated: false });
    },
  });
  const messageMenu = useMessageMenu(userLabels, edited.begin, onThreadActivate);
  const fileMenu = useFileMenu();

  const drawMessage = ({ item: message, index }: ListRenderItemInfo<StoredMessage>) => {
    const older = messages[index + 1];
    const newer = messages[index - 1];
    const author = message.author ? presence.get(message.author) : undefined;
    const [above, below] = inverted ? [older, newer] : [newer, older];
    return (
      <MessageRow
        message={message}
        sameAsPrev={isSameGroup(message, above)}
        sameAsNext={isSameGroup(message, below)}
        startsDay={isNewDay(message, older)}
        isAuthorOnline={author?.online}
        authorEmoji={author?.emoji}
        unreadCount={unreadCounts?.get(message.id) ?? 0}
        isPinned={!!pinnedMessage && message.id === pinnedMessage}
        pinnedMessageBy={pinnedMessageBy}
        isEdited={message.id === edited.messageId}
        users={users}
        timeFormat="time"
        showStatus={showStatus}
        botUseUserName={botUseUserName}
        systemAsAction={systemAsAction}
        smallActions={smallActions}
        onMenu={messageMenu.show}
        onOpenFilePreview={openFile}
        onFileMenu={fileMenu.show}
        onThreadActivate={onThreadActivate}
        onSeenByPress={showSeenBy}
      />
    );
  };
  const drawMessages = () => {
    if (messages.length)
      return (
        <MessageList
          ref={list}
          messages={messages}
          renderItem={drawMessage}
          inverted={inverted}
          isLoading={place.isLoading}
          failed={place.failed}
          refreshBottomOffset={refreshBottomOffset}
          onRefresh={() => place.fetchNewest(true)}
          onOlder={place.fetchOlder}
          onShort={place.fill}
          onTryAgain={() => void (place.failed === 'older' ? place.fetchOlder() : place.fetchNewest())}
        />
      );
    if (place.failed)
      return <Failed text="The messages could not be loaded." tryAgain={() => void place.fetchNewest()} />;
    if (place.isFirstLoad) return <MessagePlaceholder count={placeholderCount} />;
    return (
      <View style={styles.empty}>
        <ChatIcon size={40} color={theme['text-hint-color']} />
        <Text style={styles.emptyText}>{emptyText}</Text>
      </View>
    );
  };

  return (
    <KeyboardAvoidingContainer>
      <MessageAnnouncer newest={messages[0]} />
      {/* Nobody could ever see, and so read, what was deleted before they came. */}
      <MessageSeener messages={place.loaded} enabled={markAsRead} />
      {!disableProgressBar && <FileUploadProgress />}
      <MeetingBanner
        webexJoinUrl={webexJoinUrl}
        zoomJoinUrl={zoomJoinUrl}
        onJoin={() => void openUrl(webexJoinUrl || zoomJoinUrl || '')}
      />
      <View style={styles.messages} onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout.height)}>
        {drawMessages()}
        <TypingPersons discussionId={id} />
      </View>
      {messageMenu.menu}
      {fileMenu.menu}
      <Composer
        id={id}
        type={type}
        users={users}
        userLabels={userLabels}
        words={words}
        allowedSpecialSuggestions={allowedSpecialSuggestions}
        placeholder={inputPlaceholder}
        canHideFromGuests={canHideFromGuests}
        room={room}
        edited={edited}
        postMessage={postMessage}
      />
    </KeyboardAvoidingContainer>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    messages: { flex: 1, overflow: 'hidden' },
    empty: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 12, padding: 24 },
    emptyText: { maxWidth: 320, fontSize: 15, textAlign: 'center', color: theme['text-hint-color'] },
  });
