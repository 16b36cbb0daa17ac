import { memo, useMemo } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { ThemeConstants, type Theme } from '@/core/theme';
import type { Id, UserRecord } from '@/store/records';
import { AvatarBase, getFace } from '@/ui/avatar_base';
import { CheckCircleIcon, CloseIcon } from '@/ui/icon';
import { useStyled } from '@/ui/use_styled';
import { VirtualList } from '@/ui/virtual_list';

/** A member of the team, or an address that the user has typed. */
export type Person = Pick<
  UserRecord,
  'id' | 'name' | 'email' | 'initials' | 'color' | 'secondary_color' | 'avatar'
> & { type?: string };

interface RowLook {
  /** marks every row with what a press does; otherwise the selected ones have a check mark */
  select?: boolean;
  selectText?: string;
  /** in place of a cross */
  deselectText?: string;
  withEmail?: boolean;
}

export interface MembersListProps<Row extends Person> extends RowLook {
  users?: readonly Row[];
  /** who is selected */
  assignees?: readonly Id[];
  /** who stands first */
  topUsers?: readonly Id[];
  onItemPress?: (user: Row) => void;
}

const NOBODY: readonly never[] = [];
const getId = ({ id }: Person) => id;

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    row: {
      minHeight: 52,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 10,
      paddingHorizontal: 16,
      paddingVertical: 6,
    },
    selected: { backgroundColor: ThemeConstants.colors.colorPersianGreenLight },
    // Each text as wide as it is: a name that is written from the right would stand far from its face.
    main: { flex: 1, minWidth: 0, alignItems: 'flex-start' },
    name: { fontSize: 15, color: theme['text-basic-color'] },
    email: { fontSize: 12, color: theme['text-hint-color'] },
    mark: { fontSize: 14, fontWeight: '500', color: theme['text-primary-color'] },
  });

function Mark({ selected, select, selectText = 'Select', deselectText }: RowLook & { selected: boolean }) {
  const styles = useStyled(makeStyles);
  if (!select) return selected && <CheckCircleIcon size={20} />;
  if (selected && !deselectText) return <CloseIcon size={20} />;
  return <Text style={styles.mark}>{selected ? deselectText : selectText}</Text>;
}

const Member = memo(function Member({
  user,
  selected,
  withEmail,
  onPress,
  ...mark
}: RowLook & { user: Person; selected: boolean; onPress?: (user: any) => void }) {
  const styles = useStyled(makeStyles);
  const name = user.type === 'email' ? undefined : user.name;
  return (
    <Pressable
      role="checkbox"
      aria-checked={selected}
      onPress={() => onPress?.(user)}
      style={[styles.row, selected && styles.selected]}
    >
      <AvatarBase border {...getFace(user)} />
      <View style={styles.main}>
        <Text numberOfLines={1} style={styles.name}>
          {name || user.email}
        </Text>
        {withEmail && name ? (
          <Text numberOfLines={1} style={styles.email}>
            {user.email}
          </Text>
        ) : null}
      </View>
      <Mark {...mark} selected={selected} />
    </Pressable>
  );
});

/** People to choose from. The caller keeps the choice and changes it when a row is pressed. */
export function MembersList<Row extends Person>({
  users = NOBODY,
  assignees = NOBODY,
  topUsers = NOBODY,
  onItemPress,
  ...look
}: MembersListProps<Row>) {
  const rows = useMemo(() => {
    const isOnTop = ({ id }: Row) => topUsers.includes(id);
    return [...users.filter(isOnTop), ...users.filter((user) => !isOnTop(user))];
  }, [users, topUsers]);
  return (
    <VirtualList
      data={rows}
      keyExtractor={getId}
      renderItem={({ item }) => (
        <Member {...look} user={item} selected={assignees.includes(item.id)} onPress={onItemPress} />
      )}
    />
  );
}
