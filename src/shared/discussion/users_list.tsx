import type { ReactNode } from 'react';
import { FlatList, StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { genericModal } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import type { Id, MessageRecord } from '@/store/records';
import { UserAvatar } from '../people/avatars';
import { Emoji } from '@/ui/emoji';
import { UserName } from '../people/user_name';
import { useStyled } from '@/ui/use_styled';

interface UsersListProps {
  items: readonly { userId: Id }[];
  /** stands at the end of the person's row */
  renderAccessory?: (userId: Id) => ReactNode;
}

/** People, one below the other. */
export function UsersList({ items, renderAccessory }: UsersListProps) {
  const styles = useStyled(makeStyles);
  return (
    <FlatList
      data={items}
      keyExtractor={({ userId }) => userId}
      renderItem={({ item: { userId } }) => (
        <View style={styles.row}>
          <View aria-hidden>
            <UserAvatar id={userId} size={32} />
          </View>
          <Text numberOfLines={1} style={styles.name}>
            <UserName id={userId} />
          </Text>
          {renderAccessory?.(userId)}
        </View>
      )}
    />
  );
}

const showUsers = (title: string, list: UsersListProps) =>
  showModal(genericModal({ title, children: <UsersList {...list} /> }));

export const showSeenBy = (userIds: readonly Id[]) =>
  showUsers('Seen By', { items: userIds.map((userId) => ({ userId })) });

export function showReactions(reactions: NonNullable<MessageRecord['reactions']>) {
  const values = new Map([...reactions].reverse().map(({ member_id, value }) => [member_id, value]));
  showUsers('Reactions', {
    items: [...new Set(reactions.map(({ member_id }) => member_id))].map((userId) => ({ userId })),
    renderAccessory: (userId) => <Emoji name={values.get(userId) ?? ''} size={20} />,
  });
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    row: {
      minHeight: 52,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      paddingHorizontal: 16,
      paddingVertical: 6,
      borderBottomWidth: StyleSheet.hairlineWidth,
      borderBottomColor: theme['border-basic-color-5'],
    },
    name: { flex: 1, fontSize: 16, color: theme['text-basic-color'] },
  });
