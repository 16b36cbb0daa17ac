import { useDeferredValue, useMemo, useState } from 'react';
import { NO_ITEMS } from '@/domain/list_selector';
import { findTypedEmail, makeEmailInvitee } from '@/domain/users/typed_emails';
import type { ScreenProps } from '@/navigation/layouts';
import type { INVITE_USERS } from '@/navigation/screens';
import type { Id, UserRecord } from '@/store/records';
import { AvatarBase, getFace } from '@/shared/people/avatars';
import { PeopleForm } from '@/shared/people/people_form';
import { PlusIcon } from '@/ui/icon';
import { List, ListItem } from '@/ui/list';
import { Nobody } from './nobody';

type Props = ScreenProps<typeof INVITE_USERS> & { placeholder?: string };

/** An address stays in the list when it is deselected, or it would have to be typed again. */
interface Address {
  id: Id;
  email: string;
}
type Row = Address | UserRecord;

const toAddress = (email: string): Address => ({ id: makeEmailInvitee(email, 'regular').id, email });
const toIds = (rows: readonly { id: Id }[]) => rows.map(({ id }) => id);

/** Chooses whom to invite: people of the team, and others by their address. The opener sends the invitations. */
export function InviteUsersScreen({
  users = NO_ITEMS,
  emails = NO_ITEMS,
  selectedUsers = NO_ITEMS,
  placeholder = 'Search by name or enter email to invite…',
  onUserSelect,
  componentId,
}: Props) {
  const [searchValue, setSearchValue] = useState('');
  const term = useDeferredValue(searchValue);
  const [addresses, setAddresses] = useState<readonly Address[]>(() => emails.map(toAddress));
  const [selected, setSelected] = useState<readonly Id[]>(() => [
    ...toIds(addresses),
    ...toIds(selectedUsers),
  ]);

  const typed = useMemo(() => findTypedEmail(term, 'regular', users), [term, users]);
  const rows = useMemo<readonly Row[]>(() => {
    if (typed) return [typed as Row];
    const wanted = term.toLowerCase();
    if (!wanted) return [...addresses, ...users];
    return users.filter(({ name, email }) => (name || email)?.toLowerCase().includes(wanted));
  }, [typed, term, addresses, users]);

  const isMember = (id: Id) => users.some((user) => user.id === id);
  const toggle = (id: Id) =>
    setSelected((now) => (now.includes(id) ? now.filter((one) => one !== id) : [...now, id]));
  const withTyped = (): { selected: readonly Id[]; addresses: readonly Address[] } => {
    if (!typed) return { selected, addresses };
    const { id, email = '' } = typed;
    const others = addresses.filter((one) => one.id !== id);
    return {
      selected: [...selected.filter((one) => one !== id), id],
      addresses: isMember(id) ? addresses : [...others, { id, email }],
    };
  };
  const choose = (id: Id) => {
    if (!typed) return toggle(id);
    const next = withTyped();
    setSearchValue('');
    setSelected(next.selected);
    setAddresses(next.addresses);
  };
  const submit = () => {
    // An address that still stands in the field counts as chosen.
    const chosen = withTyped();
    onUserSelect(
      users.filter(({ id }) => chosen.selected.includes(id)),
      chosen.addresses.filter(({ id }) => chosen.selected.includes(id)).map(({ email }) => email),
      componentId,
    );
  };
  // To take everybody back is a choice as well.
  const hasChoice = !!typed || selected.length > 0 || emails.length > 0 || selectedUsers.length > 0;

  return (
    <PeopleForm
      componentId={componentId}
      searchValue={searchValue}
      searchPlaceholder={placeholder}
      onSearchChange={setSearchValue}
      submitText="Send Invites"
      disabled={!hasChoice}
      onSubmit={submit}
    >
      {rows.length ? (
        <List
          items={rows}
          renderItem={({ item }) => (
            <InviteRow
              row={item}
              isMember={isMember(item.id)}
              selected={selected.includes(item.id)}
              onPress={choose}
            />
          )}
        />
      ) : (
        <Nobody term={term} />
      )}
    </PeopleForm>
  );
}

interface InviteRowProps {
  row: Row;
  isMember: boolean;
  selected: boolean;
  onPress: (id: Id) => void;
}

function InviteRow({ row, isMember, selected, onPress }: InviteRowProps) {
  const look = isMember
    ? {
        text: (row as UserRecord).name || row.email,
        icon: <AvatarBase border {...getFace(row as UserRecord)} />,
        meta: [{ text: row.email }],
      }
    : { text: row.email, icon: <PlusIcon size={20} />, selectText: 'Invite' };
  return <ListItem {...look} id={row.id} selectable coloredValue selected={selected} onRowPress={onPress} />;
}
