import { useSelector } from 'react-redux';
import { StyleSheet, Text, View } from 'react-native';
import { useTheme, type Theme } from '@/core/theme';
import { NO_ITEMS } from '@/domain/list_selector';
import { makeGetResolvedUsers } from '@/domain/users/selectors';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { UserFaces } from '../people/avatars';
import { PeopleIcon } from '@/ui/icon';
import { useStyled } from '@/ui/use_styled';

const getUsers = makeGetResolvedUsers();

const getFirstWord = (name = '') => name.split(' ')[0];

/** Says who is writing. */
export function TypingPersons({ discussionId }: { discussionId: Id }) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  const ids = useSelector(({ userActions }: RootState) => userActions.typing[discussionId] ?? NO_ITEMS);
  const users = useSelector((state: RootState) => (ids.length ? getUsers(ids, state.users.items) : NO_ITEMS));
  const [first, second, ...others] = users.filter(({ name }) => name);
  if (!first) return null;
  const text = others.length
    ? `${others.length + 2} people are typing...`
    : second
      ? `${getFirstWord(first.name)} and ${getFirstWord(second.name)} are typing...`
      : `${getFirstWord(first.name)} is typing...`;
  return (
    <View role="status" style={styles.line}>
      {others.length ? (
        <PeopleIcon size={14} color={theme['text-hint-color']} />
      ) : (
        <View aria-hidden>
          <UserFaces size={20} users={second ? [first, second] : [first]} />
        </View>
      )}
      <Text numberOfLines={1} style={styles.text}>
        {text}
      </Text>
    </View>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    line: { minHeight: 28, flexDirection: 'row', alignItems: 'center', gap: 7, paddingHorizontal: 16 },
    text: { flexShrink: 1, fontSize: 13, color: theme['text-hint-color'] },
  });
