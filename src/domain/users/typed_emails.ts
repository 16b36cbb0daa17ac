import { createTempId } from '@/core/utils';
import { validateEmail } from '@/core/utils/validators';
import type { Id, UserRecord } from '@/store/records';

/** An e-mail address that was typed into a picker of people. */
export interface EmailInvitee {
  type: 'email';
  /** the same for the same address, so that a picker finds it among those that are chosen */
  id: Id;
  role: 'regular' | 'client';
  email: string;
  color: string;
  initials: string;
}

const ids = new Map<string, Id>();

function getIdOf(email: string): Id {
  const key = email.toLowerCase();
  const id = ids.get(key) ?? createTempId();
  ids.set(key, id);
  return id;
}

export const makeEmailInvitee = (email: string, role: EmailInvitee['role']): EmailInvitee => ({
  type: 'email',
  id: getIdOf(email),
  role,
  email,
  color: '#DF9100',
  initials: email.slice(0, 1),
});

/**
 * Whom a search means when its whole text is an e-mail address: the member who has it, or the address itself, so
 * that nobody is invited twice. Nothing for any other text.
 */
export function findTypedEmail<Member extends Pick<UserRecord, 'id' | 'email'>>(
  searchText: string,
  role: EmailInvitee['role'],
  members: readonly Member[] = [],
): Member | EmailInvitee | undefined {
  const email = searchText.trim(); // keyboards add a blank after a word that they have completed
  if (!validateEmail(email)) return undefined;
  const key = email.toLowerCase();
  return members.find((member) => member.email?.toLowerCase() === key) ?? makeEmailInvitee(email, role);
}

export const isTypedEmail = (person: { id: Id } | EmailInvitee): person is EmailInvitee =>
  'type' in person && person.type === 'email';

/** What the service takes of it. */
export const toInvitee = ({ email, role }: EmailInvitee) => ({ email, role });
