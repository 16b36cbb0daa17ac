import { useMemo, useState } from 'react';
import { useSelector } from 'react-redux';
import type { ScreenProps } from '@/navigation/layouts';
import { dismissModal } from '@/navigation/openers';
import type { SELECT_USERS } from '@/navigation/screens';
import { extractId } from '@/core/utils';
import { makeGetResolvedUsers } from '@/domain/users/selectors';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { PeopleForm } from '@/shared/people/people_form';
import { MembersList } from '@/shared/people/people_pickers';

type Props = ScreenProps<typeof SELECT_USERS>;

const NOBODY: readonly never[] = [];
const getResolvedUsers = makeGetResolvedUsers();

/** Lets the user choose people; the opener gets the choice and sends what it means. */
export function SelectUsersScreen({ componentId, users = NOBODY, selected = NOBODY, onSubmit }: Props) {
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
  const submit = () => {
    onSubmit({
      selected: assignees.filter((id) => !selected.includes(id)),
      deselected: selected.filter((id) => !assignees.includes(id)),
      list: assignees,
    });
    void dismissModal(componentId);
  };

  return (
    <PeopleForm
      componentId={componentId}
      searchValue={searchValue}
      onSearchChange={setSearchValue}
      submitText="Done"
      onSubmit={submit}
    >
      <MembersList users={found} assignees={assignees} onItemPress={toggle} />
    </PeopleForm>
  );
}
