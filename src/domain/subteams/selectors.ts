import { weakMapMemoize } from 'reselect';
import { makeFindRecord, makeListSelector } from '@/domain/list_selector';
import { arrangeByUser, compareNames } from '@/domain/sorting';
import type { Id, ProjectRecord, SubteamRecord, UserRecord, UserStateRecord } from '@/store/records';

// Portfolios. The service and the store call them subteams.

type Subteams = readonly SubteamRecord[];
type Positions = Readonly<NonNullable<UserStateRecord['subteams_order']>> | null | undefined;

/** What the screens call a portfolio. */
export const getSubteamName = ({ name }: Pick<SubteamRecord, 'name'>) => name || 'Untitled portfolio';

const findSubteam = makeFindRecord<SubteamRecord>((subteam, id) => subteam.id === id);
/** The portfolio with that id, whatever its state. */
export const makeGetSubteam = () => findSubteam;

const getByName = makeListSelector(() => (subteam: SubteamRecord) => !subteam.error, {
  compare: compareNames,
});
const arrange = weakMapMemoize((subteams: Subteams, positions: NonNullable<Positions>): Subteams =>
  arrangeByUser(subteams, positions),
);
/** By name, and as the user has arranged them. */
const getSorted = (subteams: Subteams, positions?: Positions) =>
  positions ? arrange(getByName(subteams), positions) : getByName(subteams);
export const makeGetSortedActiveSubteams = () => getSorted;

/** The portfolios that the projects give the user a reason to see; the demo project is none for a guest. */
const getIdsOfProjects = weakMapMemoize(
  (projects: readonly ProjectRecord[], isGuest: boolean) =>
    new Set(
      projects.filter(({ archived, demo }) => !archived && !(isGuest && demo)).map(({ subteam }) => subteam),
    ),
);

const getAccessible = weakMapMemoize(
  (
    sorted: Subteams,
    projects: readonly ProjectRecord[],
    userId: Id,
    role: UserRecord['role'] | '',
  ): Subteams =>
    sorted.filter(
      ({ id, owner, members }) =>
        role === 'owner' ||
        (userId && (owner === userId || members?.includes(userId))) ||
        getIdsOfProjects(projects, role === 'client').has(id),
    ),
);
/** Those that the user owns, is a member of, or has a project in; the team's owner sees all. */
export const makeGetSortedActiveAccessibleSubteams =
  () =>
  (
    subteams: Subteams,
    positions: Positions,
    projects: readonly ProjectRecord[],
    userId: Id,
    role: UserRecord['role'] | '',
  ) =>
    getAccessible(getSorted(subteams, positions), projects, userId, role);
