import { takeEvery } from 'redux-saga/effects';
import { toMessage } from '@/api/requests/failure';
import { logError } from '@/core/log';
import type { Invitee } from '@/domain/users/invitations';
import { storage } from '@/platform/storage';
import { dispatchPromise, startWorkers, store } from '@/store';
import { getCurrentTeamUrl, getCurrentUserId, getResolvedProjectUsers } from '@/store/accessors';
import type { Id, ProjectRecord } from '@/store/records';

// The service takes no people with a new project, and may build it long after its answer. Until they are invited the
// device keeps them, for the app may end before.

const KEY = 'waitingInvitations';
const GIVE_UP_AFTER_MS = 7 * 24 * 60 * 60 * 1000;

interface Waiting {
  teamUrl?: string;
  /** A project that isn't built yet has none: it is the owner's next one of that name. */
  projectId?: Id;
  name: string;
  owner: Id | null;
  /** the projects that had the name before */
  earlierIds: Id[];
  invitees: Pick<Invitee, 'email' | 'role' | 'name'>[];
  since: number;
}

let last: Promise<unknown> = Promise.resolve();
/** what the device has no room for */
let unkept: Waiting[] | undefined;

/** Each change goes on from what the one before has left, so nobody is invited by two at once. */
function change(edit: (waiting: Waiting[]) => Waiting[] | Promise<Waiting[]>): void {
  const work = async () => {
    const waiting: Waiting[] = unkept ?? JSON.parse((await storage.getItem(KEY)) ?? '[]');
    unkept = await edit(waiting);
    await storage.setItem(KEY, JSON.stringify(unkept));
    unkept = undefined;
  };
  last = last.then(work).catch((error) => logError('general', error));
}

function findProjectId({ teamUrl, projectId, name, owner, earlierIds }: Waiting): Id | undefined {
  if (teamUrl !== getCurrentTeamUrl() || owner !== getCurrentUserId()) return undefined;
  const isMeant = ({ id, ...project }: ProjectRecord) =>
    projectId
      ? id === projectId
      : id && project.name === name && project.owner === owner && !earlierIds.includes(id);
  return store.getState().projects.items.find(isMeant)?.id;
}

/** Whether they still wait. Of an earlier try only the answer may have been lost: who is in isn't invited again. */
async function stillWaits({ invitees, since }: Waiting, projectId: Id | undefined): Promise<boolean> {
  if (Date.now() - since > GIVE_UP_AFTER_MS) return false;
  if (!projectId) return true;
  const present = getResolvedProjectUsers(projectId).map(({ email }) => email?.toLowerCase());
  const users = invitees.filter(({ email }) => !present.includes(email?.toLowerCase()));
  if (!users.length) return false;
  return dispatchPromise({ type: 'PROJECT_INVITE_USERS_REQUESTED', payload: { projectId, users } }).then(
    () => false,
    (error) => !(toMessage(error).status < 500), // the user has been told of a refusal
  );
}

const inviteWaiting = () =>
  change(async (waiting) => {
    const left: Waiting[] = [];
    const taken = new Set<Id>(); // of two new projects with the same name each gets its own people
    for (const one of waiting) {
      const earlierIds = [...new Set([...one.earlierIds, ...taken])];
      const projectId = findProjectId({ ...one, earlierIds });
      if (projectId) taken.add(projectId);
      if (await stillWaits(one, projectId))
        left.push({ ...one, earlierIds, projectId: projectId ?? one.projectId });
    }
    return left;
  });

/** Invites people into a project as soon as it is there. */
export function inviteWhenReady(people: Invitee[], project: Omit<Waiting, 'invitees' | 'since'>) {
  const invitees = people.map(({ email, role, name }) => ({ email, role, name }));
  change((waiting) => [...waiting, { ...project, invitees, since: Date.now() }]);
  inviteWaiting();
}

function* watchProjects() {
  yield takeEvery(['PROJECT_ADD_SOCKET', 'PROJECTS_FETCH_SUCCEEDED', 'CONNECTION_RESTORED'], inviteWaiting);
  yield takeEvery('LOGOUT', () => change(() => []));
}
let watcher: ReturnType<typeof startWorkers> | undefined;

/** For the first time that projects are fetched: an earlier run of the app may have left somebody. */
export const watchForReady = () => void (watcher ??= startWorkers(watchProjects));
