import type * as api from '@/api/projects';
import { createAlert } from '@/core/alerts';
import { setUserTrackingProp, trackEvent } from '@/core/tracking';
import type { Id } from '@/store/records';

/** A member of the team, or somebody new, who has no id. */
export type Invitee = api.Invitee & { id?: Id };

const MOST_NAMES = 3;

/** Tells the user that people have been invited. */
export function announceInvitation(invitees: readonly Invitee[], via: 'Project' | 'Team'): void {
  const names =
    invitees.length > MOST_NAMES
      ? `${invitees.length} users`
      : invitees.map(({ name, email }) => name || email).join(', ');
  createAlert('success', `Invitation to ${names} has been sent.`, { duration: 3000 });

  const newcomers = invitees.filter(({ id }) => !id);
  newcomers.forEach(({ role }) => trackEvent('USER.INVITE', { via, role }));
  if (newcomers.length) setUserTrackingProp('has_invited_users', true);
}
