import { useCallback, useMemo, useState } from 'react';
import { isTypedEmail, type EmailInvitee } from '@/domain/users/typed_emails';
import type { UserRecord } from '@/store/records';

export type Chosen = UserRecord | EmailInvitee;

/** The people that a form has chosen: members of the team, and addresses that the user has typed. */
export function usePeopleChoice(atFirst: readonly UserRecord[]) {
  const [chosen, setChosen] = useState<readonly Chosen[]>(atFirst);
  const toggle = useCallback(
    (person: Chosen) =>
      setChosen((now) =>
        now.some(({ id }) => id === person.id) ? now.filter(({ id }) => id !== person.id) : [...now, person],
      ),
    [],
  );
  return useMemo(
    () => ({
      ids: chosen.map(({ id }) => id),
      users: chosen.filter((person): person is UserRecord => !isTypedEmail(person)),
      emails: chosen.filter(isTypedEmail),
      toggle,
    }),
    [chosen, toggle],
  );
}

export type PeopleChoice = ReturnType<typeof usePeopleChoice>;
