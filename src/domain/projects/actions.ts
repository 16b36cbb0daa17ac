import type * as api from '@/api/projects';
import { setUserTrackingProp } from '@/core/tracking';
import { withInitials } from '@/domain/initials';
import { announceInvitation, type Invitee } from '@/domain/users/invitations';
import { dispatchPromise, fetchResources, store } from '@/store';
import { getCurrentTeam, getCurrentUserId } from '@/store/accessors';
import type { Id, ProjectRecord } from '@/store/records';
import { inviteWhenReady, watchForReady } from './waiting_invitations';

// The store shows each change at once; the promises settle when the service has answered.

export { disableProjectModule, enableProjectModule } from '@/api/projects';

type NewProject = Parameters<typeof api.createProject>[0] & { invitees?: Invitee[] };
type ProjectProps = Parameters<typeof api.updateProject>[1];

const DEFAULT_PROJECT = {
  id: null, // the service names it
  name: '',
  initials: '',
  members: [],
  archived: false,
  demo: false,
  auto_milestones: false,
  color: '#ccc',
  secondary_color: '#ccc',
  progress: 0,
  project_modules: [],
};

export function fetchProjects(archived: boolean, fetchAll?: boolean): Promise<any> {
  watchForReady();
  return fetchResources('PROJECTS_FETCH_REQUESTED', { archived }, fetchAll);
}

export const fetchProject = (projectId: Id): Promise<ProjectRecord> =>
  dispatchPromise({ type: 'PROJECT_FETCH_REQUESTED', payload: { projectId } });

/** Resolves without an id when the service is still building the project. */
export async function createProject({ invitees = [], ...props }: NewProject): Promise<Id | undefined> {
  const owner = getCurrentUserId();
  const earlierIds = store
    .getState()
    .projects.items.flatMap(({ id, name }) => (name === props.name ? id : []));
  const { owner: teamOwner, url: teamUrl } = getCurrentTeam() ?? {};
  const members = props.members ?? [];
  const isComplete = !teamOwner || teamOwner === owner || members.includes(teamOwner);
  const project = {
    ...DEFAULT_PROJECT,
    ...withInitials(props),
    members: isComplete ? members : [...members, teamOwner], // the team's owner is in every project
    owner,
  };
  const answer = await dispatchPromise({ type: 'PROJECT_CREATE_REQUESTED', payload: { project } });
  const projectId = answer?.project_id;
  if (invitees.length)
    inviteWhenReady(invitees, { teamUrl, projectId, name: project.name, owner, earlierIds });
  return projectId;
}

/** With `preventSave` only the store changes; with `updateAfterSuccess` it changes when the service has agreed. */
export async function updateProject(
  projectId: Id,
  projectProps: ProjectProps,
  preventSave?: boolean,
  updateAfterSuccess?: boolean,
): Promise<any> {
  const answer = await dispatchPromise({
    type: 'PROJECT_UPDATE_REQUESTED',
    payload: { projectId, projectProps: withInitials(projectProps), updateAfterSuccess },
    preventSave,
  });
  if (updateAfterSuccess) await updateProject(projectId, projectProps, true);
  return answer;
}

export const removeProject = (projectId: Id): Promise<any> =>
  dispatchPromise({ type: 'PROJECT_REMOVE_REQUESTED', payload: { projectId } });

/** The options say what the copy takes along, its name, and who is invited. */
export async function duplicateProject(
  projectId: Id,
  options: { name?: string; invitees?: Invitee[]; [option: string]: unknown },
): Promise<ProjectRecord> {
  const project = await dispatchPromise<ProjectRecord>({
    type: 'PROJECT_DUPLICATE_REQUESTED',
    payload: { projectId, duplicateOptions: withInitials(options) },
  });
  setUserTrackingProp('created_first_project', true);
  return project;
}

export async function inviteToProject(projectId: Id, users: Invitee[]): Promise<{ invited: Id[] }> {
  const answer = await dispatchPromise({
    type: 'PROJECT_INVITE_USERS_REQUESTED',
    payload: { projectId, users },
  });
  announceInvitation(users, 'Project');
  return answer;
}

/** Ends the team's introduction, which its first project does. */
export const startProject = (projectId: Id): Promise<any> =>
  dispatchPromise({ type: 'PROJECT_START_REQUESTED', payload: { projectId } });
