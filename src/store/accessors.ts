// What code outside components reads from the store, as of the moment of the call.

import { getTokenParam } from '@/core/device';
import { makeGetFetchedState, makeGetLoadingState } from '@/store/fetch_state';
import { store } from '@/store';
import type { Id, UserRecord } from '@/store/records';

const isFetched = makeGetFetchedState();
const isLoading = makeGetLoadingState();

const state = () => store.getState();

export const getMasterToken = () => state().auth.masterToken;

/** Names the account that has signed in. In a workspace of a linked one it is still the user's own. */
export const getAccount = (): string | undefined =>
  getTokenParam(state().teams.origin?.master_token ?? getMasterToken(), 'email') ?? undefined;

/** False when the session's team is another one than the caller means. */
export function getTeamToken(teamUrl?: string): string | false | undefined {
  const { auth } = state();
  return !teamUrl || teamUrl === auth.teamUrl ? auth.teamToken : false;
}

export const getTeamUrl = () => state().auth.teamUrl;

export const getCurrentTeam = () => state().teams.items.find(({ is_current }) => is_current);
export const getCurrentTeamUrl = () => getCurrentTeam()?.url;
export const getOtherTeams = () => state().teams.items.filter(({ is_current }) => !is_current);

export const getCurrentUserId = () => state().users.currentUserId;

export function getCurrentUser(): UserRecord | null {
  const { items, currentUserId } = state().users;
  return items.find(({ id }) => id === currentUserId) ?? null;
}

export const getCurrentProjectId = () => state().appMobile.currentProjectId;

/** The owner first, then the members; those that the store doesn't hold are left out. */
export function getResolvedProjectUsers(projectId: Id): UserRecord[] {
  const { projects, users } = state();
  const project = projects.items.find(({ id }) => id === projectId);
  return [project?.owner, ...(project?.members ?? [])].flatMap(
    (userId) => users.items.find(({ id }) => id === userId) ?? [],
  );
}

export const getProject = (projectId: Id) => state().projects.items.find(({ id }) => id === projectId);

export const getSubteam = (subteamId: Id) => state().subteams.items.find(({ id }) => id === subteamId);

export const getMilestone = (milestoneId: Id) =>
  state().milestones.items.find(({ id }) => id === milestoneId);

// How far a list has come, by what it was asked for: ('project', projectId)

export const getTasksFetched = (group: string, id: Id) => isFetched(state().tasks.fetchInfo, group, id);
export const getTasksLoading = (group: string, id: Id) => isLoading(state().tasks.fetchInfo, group, id);
export const getTaskGroupsFetched = (group: string, id: Id) =>
  isFetched(state().taskGroups.fetchInfo, group, id);
export const getTaskGroupsLoading = (group: string, id: Id) =>
  isLoading(state().taskGroups.fetchInfo, group, id);
export const getMilestonesFetched = (group: string, id: Id) =>
  isFetched(state().milestones.fetchInfo, group, id);
export const getMilestonesLoading = (group: string, id: Id) =>
  isLoading(state().milestones.fetchInfo, group, id);
