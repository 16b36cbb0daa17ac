import { useRef } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { alreadyTold } from '@/core/errors';
import { useTheme, type Theme } from '@/core/theme';
import { rejectMessage, sendAgain } from '@/domain/messages/actions';
import type { Id, MessageRecord } from '@/store/records';
import { UserFaces } from '../people/avatars';
import { NotificationsBubble } from '../bubble';
import { CheckIcon, DoubleCheckIcon, InfoIcon, PinIcon } from '@/ui/icon';
import { Menu, type MenuController } from '@/ui/menu';
import { TouchMargin } from '@/ui/touch_margin';
import { UserName } from '../people/user_name';
import { useStyled } from '@/ui/use_styled';

/** Stands on a message that could not be sent, and offers to try again. */
export function MessageFailed({ id }: { id: Id }) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  const menu = useRef<MenuController>(null);
  return (
    <>
      <Pressable role="button" onPress={() => menu.current?.show()} style={styles.line}>
        <TouchMargin size={12} />
        <InfoIcon size={13} color={theme['text-danger-color']} />
        <Text style={[styles.small, { color: theme['text-danger-color'] }]}>Failed to send</Text>
      </Pressable>
      <Menu
        title="This message could not be sent"
        provideController={menu}
        entries={[
          { id: 'retry', text: 'Try Again', onPress: () => void sendAgain(id).catch(alreadyTold) },
          {
            id: 'delete',
            text: 'Delete message',
            destructive: true,
            onPress: () => void rejectMessage(id).catch(alreadyTold),
          },
        ]}
      />
    </>
  );
}

interface MessageThreadCTAProps {
  replies?: number;
  repliers?: readonly Id[];
  /** what the user hasn't read of it */
  unreadCount: number;
  onPress: () => void;
}

/** Leads to the replies to a message. */
export function MessageThreadCTA({ replies, repliers, unreadCount, onPress }: MessageThreadCTAProps) {
  const styles = useStyled(makeStyles);
  if (!replies) return null;
  const text = `${replies} repl${replies === 1 ? 'y' : 'ies'}`;
  return (
    <Pressable
      role="button"
      aria-label={unreadCount ? `${text}, ${unreadCount} unread` : text}
      onPress={onPress}
      style={styles.thread}
    >
      <TouchMargin size={6} />
      {repliers?.length ? <UserFaces users={repliers} size={18} /> : null}
      <Text style={styles.link}>{text}</Text>
      <NotificationsBubble count={unreadCount} />
    </Pressable>
  );
}

export function MessagePinnedBy({ pinnedBy }: { pinnedBy?: Id | null }) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  const color = theme['text-warning-color'];
  return (
    <View style={[styles.line, styles.pinned]}>
      <PinIcon size={13} color={color} />
      <Text numberOfLines={1} style={[styles.small, { color }]}>
        Pinned by <UserName id={pinnedBy} />
      </Text>
    </View>
  );
}

interface MessageSeenByProps {
  users: MessageRecord['seen_by'];
  currentUserId: Id | null;
  onPress?: (userIds: readonly Id[]) => void;
}

/** On the user's own messages: whether somebody else has seen them. */
export function MessageSeenBy({ users = [], currentUserId, onPress }: MessageSeenByProps) {
  const theme = useTheme();
  const others = users.filter((id) => id !== currentUserId);
  if (!others.length)
    return (
      <View role="img" aria-label="Sent">
        <CheckIcon size={13} color={theme['text-hint-color']} />
      </View>
    );
  return (
    <Pressable role="button" aria-label={`Seen by ${others.length}`} onPress={() => onPress?.(others)}>
      <TouchMargin size={14} />
      <DoubleCheckIcon size={15} color={theme['text-primary-color']} />
    </Pressable>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    line: { flexDirection: 'row', alignItems: 'center', alignSelf: 'flex-start', gap: 4 },
    pinned: { paddingLeft: 52, paddingTop: 8 },
    small: { flexShrink: 1, fontSize: 12, fontWeight: '500' },
    thread: {
      alignSelf: 'flex-start',
      minHeight: 32,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 8,
    },
    link: { fontSize: 14, fontWeight: '500', color: theme['text-primary-color'] },
  });
