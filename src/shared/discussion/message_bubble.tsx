import { useContext, useId } from 'react';
import { Platform, Pressable, StyleSheet, Text, View, type PressableProps } from 'react-native';
import { formatDate } from '@/core/dates';
import { showFailure } from '@/core/errors';
import { useTheme, type Theme } from '@/core/theme';
import { LocaleContext } from '@/core/locale';
import { isTempId } from '@/core/utils';
import { hearMessage, setMessageReaction } from '@/domain/messages/actions';
import { openUrl } from '@/domain/path_navigator';
import { useCurrentUserId, useUser } from '@/domain/users/hooks';
import type { Id } from '@/store/records';
import { Emoji } from '@/ui/emoji';
import { FileIcon, HideIcon, MoreIcon } from '@/ui/icon';
import { IconButton } from '@/ui/icon_button';
import { splitLinks } from '@/ui/linkified_text';
import { PlenorMarkdown } from '../markdown';
import { UserName } from '../people/user_name';
import { useStyled } from '@/ui/use_styled';
import { isRemoved, MessageAttachments } from './attachments';
import { SimpleAudioPlayer } from './audio_player';
import { MessageGif } from './gif_image';
import type { MessageRowProps } from './message_row';
import { MessageReactions } from './reactions';
import { MessageFailed, MessageSeenBy, MessageThreadCTA } from './status_widgets';
import { getSystemMessageBody, SystemSentence } from './system_message';

const SERVICE_NAME = 'Plenor Quellan';
const USUAL_TIME = 'h:mm a';
const MENU = [{ name: 'longpress', label: 'Message menu' }];

const TEXT_STYLES = { paragraph: { marginBottom: 5 } };
const SMALL_TEXT_STYLES = { ...TEXT_STYLES, text: { fontSize: 14, lineHeight: 20 } };

/** What a message says, and all that belongs to it. */
export function MessageBubble(props: MessageRowProps) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  const currentUserId = useCurrentUserId();
  const { message, sameAsPrev, users, unreadCount, onThreadActivate, showThreadCTA = true } = props;
  const { id, type, subtype, is_deleted, is_edited, reactions, attachments } = message;
  const failed = message.error && message.fragment && !message.loading && <MessageFailed id={id} />;
  const isOwn = !subtype && message.author === currentUserId;
  const isSmall = !!subtype && (props.systemAsAction || props.smallActions);

  const showMenu = props.onMenu && !is_deleted ? () => props.onMenu?.(message) : undefined;
  const touches: PressableProps = {
    onPress: props.onPress,
    onLongPress: showMenu,
    ...(Platform.OS === 'web' ? getKeys(showMenu) : getActions(message.text, showMenu)),
  };
  const textId = useId();

  const drawText = () => {
    const styleTable = isSmall ? SMALL_TEXT_STYLES : TEXT_STYLES;
    if (is_deleted)
      return <PlenorMarkdown styles={styleTable}>*This message has been removed*</PlenorMarkdown>;
    if (!message.text) return null;
    const sentence = getSystemMessageBody(message);
    return (
      <Pressable {...touches} {...nameByText(textId, !!showMenu)}>
        {sentence ? (
          <SystemSentence i18nKey={sentence.key} date={sentence.date} small={isSmall} />
        ) : (
          <PlenorMarkdown users={users} styles={styleTable}>
            {message.text}
          </PlenorMarkdown>
        )}
      </Pressable>
    );
  };
  // A file has a menu of its own, and so the message needs a button, or nobody could take it back.
  const hasButton = isOwn && !!showMenu && !message.text && type !== 'gif' && !isTempId(id);
  const hasTiles = type !== 'audio' && !message.doc_attachment && !!attachments?.length;
  const drawContent = () => (
    <View style={hasButton && !hasTiles && styles.besideButton}>
      {type === 'audio' && <Voice message={message} />}
      {type === 'gif' && <MessageGif url={message.url} {...touches} />}
      {showThreadCTA && onThreadActivate && (
        <MessageThreadCTA
          replies={message.replies}
          repliers={message.repliers}
          unreadCount={unreadCount}
          onPress={() => onThreadActivate(id)}
        />
      )}
      {message.error && <UnsentFiles {...message} />}
      {type !== 'audio' && (
        <MessageAttachments
          attachments={attachments}
          docAttachment={message.doc_attachment as Id | undefined}
          onAttachmentPress={props.onOpenFilePreview}
          onAttachmentLongPress={props.onFileMenu}
        />
      )}
      {hasButton && (
        <IconButton label="Message menu" onPress={showMenu} style={styles.menuButton}>
          <View style={styles.menuIcon}>
            <MoreIcon size={16} color={theme['text-basic-color']} />
          </View>
        </IconButton>
      )}
    </View>
  );
  return (
    <View style={styles.bubble}>
      {!sameAsPrev && <Header {...props} />}
      {drawText()}
      {!is_deleted && drawContent()}
      {failed}
      {!is_deleted && !!reactions?.length && (
        <MessageReactions
          reactions={reactions}
          onReactionSelect={({ colons }) => void setMessageReaction(id, colons).catch(showFailure)}
          onReactionRemove={() => void setMessageReaction(id, null).catch(showFailure)}
        />
      )}
      {is_edited && <Text style={styles.editedMark}>(edited)</Text>}
    </View>
  );
}

/** In a browser a menu behind a long press needs a key, too. */
const getKeys = (openMenu: (() => void) | undefined) =>
  openMenu &&
  ({
    'aria-keyshortcuts': 'Enter',
    onKeyDown(event: { key: string; target: unknown; currentTarget: unknown }) {
      if (event.target === event.currentTarget && ['Enter', 'ContextMenu'].includes(event.key)) openMenu();
    },
  } as PressableProps);

/** A browser's screen reader would be silent at a text that has the focus but no name. */
const nameByText = (id: string, hasMenu: boolean) =>
  Platform.OS === 'web' &&
  ({ id, role: 'group', 'aria-labelledby': id, tabIndex: hasMenu ? 0 : -1 } as PressableProps);

/** To screen readers on phones a message is one thing: they reach neither its links nor a long press. */
function getActions(text: string | null | undefined, openMenu: (() => void) | undefined): PressableProps {
  const links = splitLinks(text ?? '').flatMap(({ url }) => url ?? []);
  return {
    accessibilityActions: [
      ...(openMenu ? MENU : []),
      ...links.map((url) => ({ name: url, label: `Open ${url}` })),
    ],
    onAccessibilityAction: ({ nativeEvent: { actionName } }) =>
      links.includes(actionName) ? void openUrl(actionName) : openMenu?.(),
  };
}

function Header({
  message,
  authorEmoji,
  botUseUserName,
  systemAsAction,
  timeFormat,
  onSeenByPress,
}: MessageRowProps) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  const locale = useContext(LocaleContext);
  const currentUserId = useCurrentUserId();
  const { author, subtype, bot_name, created_at, hidden, seen_by } = message;
  const user = useUser(author);

  const drawName = () => {
    if (bot_name) return bot_name;
    if (subtype && !((botUseUserName || systemAsAction) && author)) return SERVICE_NAME;
    // The container is for those who are gone from the store: it takes longer, and lists draw hundreds of names.
    return user?.name || <UserName id={author} />;
  };
  const time = created_at && new Date(created_at);
  const pattern = timeFormat ?? USUAL_TIME;
  return (
    <View style={styles.header}>
      {(author || subtype) && (
        <Text numberOfLines={1} style={styles.name}>
          {drawName()}
        </Text>
      )}
      {!subtype && !bot_name && authorEmoji && <Emoji name={authorEmoji} size={14} />}
      {time && (
        <Text style={styles.time}>
          {locale ? locale.formatDate(time, pattern) : formatDate(time, pattern)}
        </Text>
      )}
      {author === currentUserId && !subtype && !message.error && (
        <MessageSeenBy users={seen_by} currentUserId={currentUserId} onPress={onSeenByPress} />
      )}
      {!!hidden?.length && (
        <View role="img" aria-label="Hidden from guests">
          <HideIcon size={14} color={theme['text-hint-color']} />
        </View>
      )}
    </View>
  );
}

function Voice({
  message: { id, attachments, audio_duration = 0, heardBy },
}: Pick<MessageRowProps, 'message'>) {
  const currentUserId = useCurrentUserId();
  const styles = useStyled(makeStyles);
  const [recording] = attachments ?? [];
  if (recording && isRemoved(recording))
    return <Text style={styles.removed}>This voice message has been removed</Text>;
  const url = recording?.url;
  if (!url) return null;
  const isHeard = !!currentUserId && !!heardBy?.includes(currentUserId);
  return (
    <SimpleAudioPlayer
      src={url}
      duration={audio_duration * 1000}
      dimmed={isHeard}
      onPlay={() => !isHeard && void hearMessage(id).catch(() => undefined)}
    />
  );
}

/** Names the files that the service has refused: it has none to show. */
function UnsentFiles({ type, files }: Pick<MessageRowProps['message'], 'type' | 'files'>) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  return files?.map((file, index) => (
    <View key={index} style={styles.file}>
      <FileIcon size={16} color={theme['text-hint-color']} />
      <Text numberOfLines={1} ellipsizeMode="middle" style={styles.fileName}>
        {type === 'audio' ? 'Voice message' : 'name' in file ? file.name : 'File'}
      </Text>
    </View>
  ));
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    bubble: { flex: 1, minWidth: 0 },
    // With larger text the time needs a line of its own, or the name would be cut; a very long name leaves it room.
    header: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 6, minHeight: 22 },
    name: {
      flexShrink: 1,
      maxWidth: '80%',
      fontSize: 15,
      fontWeight: '600',
      color: theme['text-basic-color'],
    },
    time: { fontSize: 12, color: theme['text-hint-color'] },
    editedMark: { alignSelf: 'flex-end', fontSize: 11, lineHeight: 14, color: theme['text-hint-color'] },
    besideButton: { minHeight: 44, paddingRight: 48 },
    menuButton: { position: 'absolute', top: 2, right: 8 },
    menuIcon: {
      padding: 6,
      borderRadius: 14,
      backgroundColor: theme['background-basic-color-1'],
    },
    removed: { paddingVertical: 8, fontSize: 15, color: theme['text-hint-color'] },
    file: { flexDirection: 'row', alignItems: 'center', gap: 6, paddingVertical: 4 },
    fileName: { flexShrink: 1, fontSize: 15, color: theme['text-basic-color'] },
  });
