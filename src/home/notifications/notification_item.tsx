import { memo, useState, type ComponentType } from 'react';
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { useNotificationProps } from '@/domain/notifications/presentation';
import { notificationIsUnread } from '@/domain/notifications/rules';
import type { Id, NotificationRecord } from '@/store/records';
import { AvatarBase, getFace } from '@/ui/avatar_base';
import { DateTimeText } from '@/ui/date_time_text';
import { CommentsIcon, DocIcon, FileIcon, ProjectIcon, TaskIcon, UserIcon, type IconProps } from '@/ui/icon';
import { PlenorMarkdown } from '@/shared/markdown';
import { useStyled } from '@/ui/use_styled';

const ICONS: Record<string, ComponentType<IconProps>> = {
  discussion: CommentsIcon,
  message: CommentsIcon,
  thread: CommentsIcon,
  task: TaskIcon,
  subtask: TaskIcon,
  task_group: TaskIcon,
  system: ProjectIcon,
  document: DocIcon,
  file: FileIcon,
};

const LINE_HEIGHT = 20;
const MOST_LINES = 4;

interface NotificationItemProps {
  notification: NotificationRecord;
  /** called with the notification's id and where it leads; an empty path leads nowhere */
  onClick: (id: Id, path: string) => void;
}

export const NotificationItem = memo(function NotificationItem({
  notification,
  onClick,
}: NotificationItemProps) {
  const styles = useStyled(makeStyles);
  const { fontScale } = useWindowDimensions();
  // Larger text takes more lines for the same words.
  const mostHeight = Math.ceil(MOST_LINES * fontScale) * LINE_HEIGHT * fontScale;
  const [isCut, setCut] = useState(false);
  const { text, url = '', avatar } = useNotificationProps(notification) ?? {};
  const { id, type, created_at, project, message, triggered_by } = notification;
  const TypeIcon = ICONS[type] ?? UserIcon;
  const isUnread = notificationIsUnread(notification);
  return (
    <Pressable
      role="button"
      onPress={() => onClick(id, url)}
      style={({ pressed }) => [styles.row, isUnread && styles.unread, pressed && styles.pressed]}
    >
      <AvatarBase size={36} {...(avatar ?? (triggered_by && getFace(triggered_by)))} />
      <View style={styles.main}>
        {/* A message can be long, and its links would take the row's taps. */}
        <View style={[styles.text, { maxHeight: mostHeight }]}>
          <View
            onLayout={({ nativeEvent }) => setCut(nativeEvent.layout.height > mostHeight + 1)}
            style={isCut && { paddingRight: 16 * fontScale }}
          >
            <PlenorMarkdown styles={markdownStyles}>{text || message}</PlenorMarkdown>
          </View>
          {isCut && <Text style={styles.more}>…</Text>}
        </View>
        <View style={styles.facts}>
          <TypeIcon size={14} color={styles.fact.color} />
          <Text numberOfLines={2} style={styles.fact}>
            <DateTimeText fromNow style={styles.fact}>
              {/* The phone's clock may be behind the service's. */}
              {Math.min(new Date(created_at).getTime(), Date.now())}
            </DateTimeText>
            {project && ` • ${project.name}`}
          </Text>
        </View>
      </View>
      {isUnread && <View role="img" aria-label="Unread" style={styles.dot} />}
    </Pressable>
  );
});

const markdownStyles = { body: { fontSize: 15, lineHeight: LINE_HEIGHT } };

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      gap: 12,
      paddingHorizontal: 16,
      paddingVertical: 12,
      borderBottomWidth: StyleSheet.hairlineWidth,
      borderBottomColor: theme['border-basic-color-5'],
    },
    unread: { backgroundColor: theme['background-basic-color-2'] },
    pressed: { opacity: 0.6 },
    main: { flex: 1, minWidth: 0, gap: 4 },
    text: { overflow: 'hidden', pointerEvents: 'none' },
    more: {
      position: 'absolute',
      right: 0,
      bottom: 0,
      fontSize: 15,
      lineHeight: LINE_HEIGHT,
      color: theme['text-basic-color'],
    },
    facts: { flexDirection: 'row', alignItems: 'center', gap: 6 },
    fact: { flexShrink: 1, fontSize: 13, lineHeight: 18, color: theme['text-hint-color'] },
    dot: {
      width: 8,
      height: 8,
      marginTop: 6,
      borderRadius: 4,
      backgroundColor: theme['color-warning-500'],
    },
  });
