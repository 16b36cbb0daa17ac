import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { useCurrentUserId } from '@/domain/users/hooks';
import type { Id, MessageRecord } from '@/store/records';
import { Emoji } from '@/ui/emoji';
import { getLongPressKeys } from '@/ui/long_press_keys';
import { TouchMargin } from '@/ui/touch_margin';
import { useStyled } from '@/ui/use_styled';
import { showReactions } from './users_list';

type Reactions = NonNullable<MessageRecord['reactions']>;

/** Who chose each emoji, in the order in which the emoji came. */
export function groupReactions(reactions: Reactions): { value: string; users: Id[] }[] {
  const groups = new Map<string, Id[]>();
  for (const { value, member_id } of reactions) groups.set(value, [...(groups.get(value) ?? []), member_id]);
  return [...groups].map(([value, users]) => ({ value, users }));
}

interface MessageReactionsProps {
  reactions: Reactions;
  onReactionSelect: (reaction: { colons: string }) => void;
  onReactionRemove: () => void;
}

/** The reactions to a message. A tap on one joins it, or takes the user's own back. */
export function MessageReactions({ reactions, ...callbacks }: MessageReactionsProps) {
  const styles = useStyled(makeStyles);
  return (
    <View style={styles.row}>
      {groupReactions(reactions).map(({ value, users }) => (
        <ReactionItem
          key={value}
          reaction={value}
          users={users}
          onLongPress={() => showReactions(reactions)}
          {...callbacks}
        />
      ))}
    </View>
  );
}

interface ReactionItemProps extends Omit<MessageReactionsProps, 'reactions'> {
  reaction: string;
  users: readonly Id[];
  onLongPress: () => void;
}

function ReactionItem({
  reaction,
  users,
  onReactionSelect,
  onReactionRemove,
  onLongPress,
}: ReactionItemProps) {
  const styles = useStyled(makeStyles);
  const userId = useCurrentUserId();
  const isOwn = !!userId && users.includes(userId);
  return (
    <Pressable
      role="button"
      aria-pressed={isOwn}
      aria-label={`${reaction.replace(/[:_]+/g, ' ').trim()}, ${users.length}`}
      accessibilityActions={WHO}
      onAccessibilityAction={onLongPress}
      onPress={() => (isOwn ? onReactionRemove() : onReactionSelect({ colons: reaction }))}
      onLongPress={onLongPress}
      {...getLongPressKeys(onLongPress)}
      style={[styles.chip, isOwn && styles.own]}
    >
      <TouchMargin size={6} />
      <View style={styles.emoji}>
        <Emoji name={reaction} size={16} />
      </View>
      <Text style={styles.count}>{users.length}</Text>
    </Pressable>
  );
}

const WHO = [{ name: 'longpress', label: 'Who has reacted' }];

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    row: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, paddingTop: 4, paddingBottom: 6 },
    chip: {
      maxWidth: '100%',
      minHeight: 32,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 6,
      paddingHorizontal: 10,
      borderWidth: 1,
      borderRadius: 16,
      borderColor: theme['border-basic-color-5'],
      backgroundColor: theme['background-basic-color-2'],
    },
    own: { borderColor: theme['background-primary-color'] },
    // One that this app has no picture for is a word.
    emoji: { flexShrink: 1, maxHeight: 20, overflow: 'hidden' },
    count: { fontSize: 13, fontWeight: '600', color: theme['text-basic-color'] },
  });
