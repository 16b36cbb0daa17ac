import { useMemo, useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { useSelector } from 'react-redux';
import type { Theme } from '@/core/theme';
import { createDiscussion } from '@/domain/discussions/actions';
import { useCanUser } from '@/domain/permissions/can_user';
import { inviteToTeam } from '@/domain/teams/actions';
import { useCurrentTeam } from '@/domain/teams/hooks';
import { useCurrentUserId, useResolvedUsers } from '@/domain/users/hooks';
import { makeGetResolvedNonGuestTeamUsers, makeGetResolvedTeamUsers } from '@/domain/users/selectors';
import { findTypedEmail, isTypedEmail, toInvitee, type EmailInvitee } from '@/domain/users/typed_emails';
import { chat, type ScreenProps } from '@/navigation/layouts';
import { dismissModal, showModal } from '@/navigation/openers';
import type { CHAT_EDIT } from '@/navigation/screens';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { PeopleForm } from '@/shared/people/people_form';
import { MembersList, type Person } from '@/shared/people/people_pickers';
import { useStyled } from '@/ui/use_styled';
import { useSubmit } from '@/ui/use_submit';

const getMembers = makeGetResolvedNonGuestTeamUsers();
const getEverybody = makeGetResolvedTeamUsers();

/** The chat comes first, so that this screen doesn't show what was below it. */
const CLOSE_AFTER_MS = 10;

/** Starts a new chat: with one member a direct one, else a group. */
export function ChatEditScreen({ componentId }: ScreenProps<typeof CHAT_EDIT>) {
  const styles = useStyled(makeStyles);
  const team = useCurrentTeam();
  const userId = useCurrentUserId();
  const members = useSelector(({ users }: RootState) => getMembers(team, users.items));
  const everybody = useSelector(({ users }: RootState) => getEverybody(team, users.items));
  const mayInvite = useCanUser('inviteToTeam');
  const mayChatWithGuests = useCanUser('guestChat');
  const { loading, submit } = useSubmit();

  const [name, setName] = useState('');
  const [term, setTerm] = useState('');
  const [chosen, setChosen] = useState<readonly Id[]>([]);
  const [emails, setEmails] = useState<readonly EmailInvitee[]>([]);

  const memberIds = useMemo(() => new Set(members.map(({ id }) => id)), [members]);
  // Guests aren't among the members: they were chosen by their address, or invited by an earlier try.
  const guests = useResolvedUsers(
    useMemo(() => chosen.filter((id) => !memberIds.has(id)), [chosen, memberIds]),
  );
  const takesAddresses = mayInvite && mayChatWithGuests && !team?.client_chat_disabled;
  const typed = useMemo(() => {
    const person = findTypedEmail(term, 'client', takesAddresses ? everybody : members);
    return person && person.id !== userId && (takesAddresses || !isTypedEmail(person)) ? person : undefined;
  }, [term, takesAddresses, everybody, members, userId]);
  const rows = useMemo((): readonly Person[] => {
    if (typed) return [typed, ...emails.filter(({ id }) => id !== typed.id)];
    const wanted = term.toLowerCase();
    const found = members.filter(
      (user) => user.id !== userId && (user.name || user.email || '').toLowerCase().includes(wanted),
    );
    return [...emails, ...guests, ...found];
  }, [typed, emails, guests, members, userId, term]);
  const marked = useMemo(() => [...emails.map(({ id }) => id), ...chosen], [emails, chosen]);

  const toggle = (person: Person) => {
    const { id } = person;
    if (isTypedEmail(person))
      setEmails((list) => (marked.includes(id) ? list.filter((one) => one.id !== id) : [...list, person]));
    else setChosen((ids) => (ids.includes(id) ? ids.filter((one) => one !== id) : [...ids, id]));
    if (typed) setTerm('');
  };
  const start = () =>
    submit(async () => {
      // An address that still stands in the field counts as chosen.
      const added = typed && !marked.includes(typed.id) ? typed : undefined;
      const addresses = added && isTypedEmail(added) ? [...emails, added] : emails;
      let invitees = added && !isTypedEmail(added) ? [...chosen, added.id] : chosen;
      if (addresses.length) {
        const answer = await inviteToTeam(addresses.map(toInvitee));
        invitees = [...new Set([...invitees, ...answer.invited])];
        // They stay chosen: a second try must not invite them again.
        setChosen(invitees);
        setEmails([]);
        setTerm('');
      }
      const type = invitees.length === 1 ? 'direct' : 'group';
      const { id } = await createDiscussion({ invitees: [...invitees], type, name });
      showModal(chat({ chatId: id }));
      setTimeout(() => dismissModal(componentId), CLOSE_AFTER_MS);
    });

  return (
    <PeopleForm
      componentId={componentId}
      name={{ value: name, placeholder: 'Name your group chat...', onChange: setName }}
      searchValue={term}
      onSearchChange={setTerm}
      submitText="Start Chat"
      loading={loading}
      onSubmit={() => void start()}
    >
      {!rows.length ? (
        <Text style={styles.nobody}>
          {term ? 'Nobody goes by this name.' : 'There is nobody else yet.'}
          {takesAddresses && ' Enter an email address to invite somebody.'}
        </Text>
      ) : (
        <MembersList select withEmail users={rows} assignees={marked} onItemPress={toggle} />
      )}
    </PeopleForm>
  );
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    nobody: { padding: 24, fontSize: 15, textAlign: 'center', color: theme['text-hint-color'] },
  });
