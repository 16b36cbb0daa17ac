import { useDeferredValue, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useCurrentUserId } from '@/domain/users/hooks';
import { findTypedEmail, type EmailInvitee } from '@/domain/users/typed_emails';
import type { Id, UserRecord } from '@/store/records';
import { MembersList } from '@/shared/people/people_pickers';
import { Nobody } from './nobody';
import type { Chosen, PeopleChoice } from './use_people_choice';

interface PeopleListProps {
  /** whom it offers: never the current user */
  users: readonly UserRecord[];
  /** all of the team, among whom the owner of a typed address is looked for */
  team?: readonly UserRecord[];
  choice: PeopleChoice;
  searchValue: string;
  onSearchEnd: () => void;
  /** what a newcomer becomes */
  role: EmailInvitee['role'];
  /** who stands first */
  topUsers?: readonly Id[];
}

/** People to choose from, typed addresses first. A search for an address offers to invite it. */
export function PeopleList({
  users,
  team = users,
  choice,
  searchValue,
  onSearchEnd,
  role,
  topUsers,
}: PeopleListProps) {
  const myId = useCurrentUserId();
  // The letter that was typed shows before hundreds of people are searched.
  const term = useDeferredValue(searchValue);
  const typed = useMemo(() => findTypedEmail(term, role, team), [term, role, team]);
  const rows = useMemo<readonly Chosen[]>(() => {
    if (typed) return [typed, ...choice.emails.filter(({ id }) => id !== typed.id)];
    const wanted = term.toLowerCase();
    return [
      ...choice.emails,
      ...users.filter(({ name, email }) => (name || email)?.toLowerCase().includes(wanted)),
    ];
  }, [typed, term, users, choice.emails]);
  const offered = useMemo(() => rows.filter(({ id }) => id !== myId), [rows, myId]);
  if (!offered.length) return <Nobody term={term} />;
  return (
    <View style={styles.list}>
      <MembersList
        select
        withEmail
        users={offered}
        assignees={choice.ids}
        topUsers={typed ? undefined : topUsers}
        onItemPress={(person) => {
          choice.toggle(person);
          if (typed) onSearchEnd();
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({ list: { flex: 1 } });
