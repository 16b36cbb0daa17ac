import type * as api from '@/api/teams';
import { alreadyTold } from '@/core/errors';
import { withInitials } from '@/domain/initials';
import { announceInvitation, type Invitee } from '@/domain/users/invitations';
import { dispatchPromise, fetchResources, store } from '@/store';
import { getCurrentTeamUrl } from '@/store/accessors';
import type { Id, TeamRecord } from '@/store/records';

// The store shows each change at once; the promises settle when the service has answered.

/** `logoBase64` shows a new logo until the service has an address for it. */
type TeamProps = Parameters<typeof api.updateTeam>[0] & { logoBase64?: string };

/** The teams of this account. */
export const fetchTeams = (fetchAll?: boolean): Promise<any> =>
  fetchResources('TEAMS_FETCH_REQUESTED', {}, fetchAll);

/** The teams of the accounts that are linked with this one. */
export const fetchLinkedTeams = (fetchAll?: boolean): Promise<any> =>
  fetchResources('LINKED_TEAMS_FETCH_REQUESTED', {}, fetchAll);

/** The user may have joined another team since, through a browser or the link of an invitation. */
export function refetchTeams(): void {
  if (!store.getState().teams.fetched) return; // they come with the current team
  for (const fetch of [fetchTeams, fetchLinkedTeams]) fetch().catch(alreadyTold);
}

/** The current team. */
export const fetchTeam = (): Promise<TeamRecord> => dispatchPromise({ type: 'TEAM_FETCH_REQUESTED' });

export const fetchTeamDetails = (): Promise<any> => dispatchPromise({ type: 'TEAM_DETAILS_FETCH_REQUESTED' });

/** With `preventSave` only the store changes. */
export const updateTeam = (teamProps: TeamProps, preventSave?: boolean): Promise<any> =>
  dispatchPromise({
    type: 'TEAM_UPDATE_REQUESTED',
    payload: { teamProps: withInitials(teamProps) },
    preventSave,
  });

let removedHere: string | null | undefined;

/** Whether this device is ending that team. The service tells all members of the end, also whoever asked for it. */
export const isRemovedHere = (teamUrl: string): boolean => teamUrl === removedHere;

/** `withUser`: the user's account goes too. */
export async function removeTeam(withUser?: boolean): Promise<void> {
  removedHere = getCurrentTeamUrl();
  try {
    await dispatchPromise({ type: 'TEAM_REMOVE_REQUESTED', payload: { withUser } });
  } catch (error) {
    removedHere = undefined;
    throw error;
  }
}

export async function inviteToTeam(users: Invitee[]): Promise<{ invited: Id[] }> {
  const answer = await dispatchPromise({ type: 'TEAM_INVITE_USERS_REQUESTED', payload: { users } });
  announceInvitation(users, 'Team');
  return answer;
}
