import { useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { ScreenProps } from '@/navigation/layouts';
import { dismissModal } from '@/navigation/openers';
import type { SELECT_USERS } from '@/navigation/screens';
import { extractId } from '@/core/utils';
import { makeGetResolvedUsers } from '@/domain/users/selectors';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { BusyButton } from '@/ui/busy_button';
import { MembersList } from '@/shared/people/people_pickers';
import { SearchInput } from '@/ui/search_input';
import { GenericModalScreen } from '@/ui/screen';

type Props = ScreenProps<typeof SELECT_USERS>;

const NOBODY: readonly never[] = [];
const getResolvedUsers = makeGetResolvedUsers();

export function SelectUsers({ users = NOBODY, selected = NOBODY, onSubmit }: Omit<Props, 'componentId'>) {
  const [searchValue, setSearchValue] = useState('');
  const [assignees, setAssignees] = useState(selected);
  const ids = useMemo(() => users.flatMap((user) => extractId(user) ?? []), [users]);
  const candidates = useSelector((state: RootState) => getResolvedUsers(ids, state.users.items));
  const found = useMemo(() => {
    const term = searchValue.toLowerCase();
    return term
      ? candidates.filter(({ name, email }) => (name || email)?.toLowerCase().includes(term))
      : candidates;
  }, [candidates, searchValue]);

  const toggle = ({ id }: { id: Id }) =>
    setAssignees((now) => (now.includes(id) ? now.filter((other) => other !== id) : [...now, id]));
  const submit = () =>
    onSubmit({
      selected: assignees.filter((id) => !selected.includes(id)),
      deselected: selected.filter((id) => !assignees.includes(id)),
      list: assignees,
    });

  return (
    <View style={styles.page}>
      <View style={styles.search}>
        <SearchInput value={searchValue} onChangeText={setSearchValue} placeholder="Search by name…" />
      </View>
      <View style={styles.list}>
        <MembersList users={found} assignees={assignees} onItemPress={toggle} />
      </View>
      <BusyButton onPress={submit} style={styles.done}>
        Done
      </BusyButton>
    </View>
  );
}

/** Lets the user choose people; the opener gets the choice and sends what it means. */
export function SelectUsersScreen({ componentId, users, selected, onSubmit }: Props) {
  return (
    <GenericModalScreen componentId={componentId}>
      <SelectUsers
        users={users}
        selected={selected}
        onSubmit={(selection) => {
          onSubmit(selection);
          dismissModal(componentId);
        }}
      />
    </GenericModalScreen>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  search: { padding: 16, paddingBottom: 8 },
  list: { flex: 1 },
  done: { margin: 16 },
});
