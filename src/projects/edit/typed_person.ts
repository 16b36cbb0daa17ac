import { findTypedEmail, isTypedEmail, type EmailInvitee } from '@/domain/users/typed_emails';
import { getCurrentUserId } from '@/store/accessors';
import type { UserRecord } from '@/store/records';
import type { PeopleChoice } from '../people/use_people_choice';

/** An address that still stands in the search field counts as chosen, as if its row had been tapped. */
export function withTypedPerson(
  choice: PeopleChoice,
  searchValue: string,
  role: EmailInvitee['role'],
  team: readonly UserRecord[],
): PeopleChoice {
  const typed = findTypedEmail(searchValue, role, team);
  if (!typed || typed.id === getCurrentUserId() || choice.ids.includes(typed.id)) return choice;
  const ids = [...choice.ids, typed.id];
  return isTypedEmail(typed)
    ? { ...choice, ids, emails: [...choice.emails, typed] }
    : { ...choice, ids, users: [...choice.users, typed] };
}
