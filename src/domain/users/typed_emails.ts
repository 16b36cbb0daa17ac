import { createTempId } from '@/core/utils';
import type { Id } from '@/store/records';

/** An e-mail address that was typed into a picker of people. */
export interface EmailInvitee {
  type: 'email';
  id: Id;
  role: 'regular' | 'client';
  email: string;
  color: string;
  initials: string;
}

export const makeEmailInvitee = (email: string, role: EmailInvitee['role']): EmailInvitee => ({
  type: 'email',
  id: createTempId(),
  role,
  email,
  color: '#DF9100',
  initials: email.slice(0, 1),
});
