import { weakMapMemoize } from 'reselect';
import { makeFindRecord, makeListSelector, NO_ITEMS } from '@/domain/list_selector';
import { getUnreadProjectsFlagNotifications } from '@/domain/notifications/rules';
import type { Order } from '@/domain/order';
import { arrangeByUser, compareNames, compareNumbers } from '@/domain/sorting';
import type {
  Id,
  MilestoneRecord,
  NotificationRecord,
  ProjectRecord,
  SubteamRecord,
  UserStateRecord,
} from '@/store/records';

type Projects = readonly ProjectRecord[];
type MaybeId = Id | null | undefined;
type Notifications = readonly NotificationRecord[] | null;
type Positions = Readonly<NonNullable<UserStateRecord['projects_order']>> | null;

const byName: Order<ProjectRecord> = { compare: compareNames };
const isLoaded = (project: ProjectRecord) => !project.error && !project.loading;
const isActive = (project: ProjectRecord) => isLoaded(project) && !project.removed && !project.archived;
const isExisting = (project: ProjectRecord) => !project.removed && !project.archived;
const isOfSubteam = (subteamId: MaybeId) => (project: ProjectRecord) =>
  subteamId && project.subteam === subteamId && !project.removed;

// One project, projects by id

const findProject = makeFindRecord<ProjectRecord>((project, id) => project.id === id);
/** The project with that id, whatever its state. */
export const makeGetProject = () => findProject;

const getByIds = weakMapMemoize((projects: Projects, ids: readonly Id[]): Projects =>
  ids.flatMap((id) => findProject(projects, id) ?? []),
);
/** In the order of the ids. */
export const makeGetProjects = () => getByIds;

const getExistingIds = weakMapMemoize((projects: Projects, ids: readonly Id[]): readonly Id[] =>
  ids.filter((id) => {
    const project = findProject(projects, id);
    return project && isExisting(project);
  }),
);
/** Those of the ids whose project is neither archived nor removed. */
export const makeGetExistingActiveProjects = () => getExistingIds;

const getOtherExistingIds = weakMapMemoize((projects: Projects, ids: readonly Id[]): readonly Id[] =>
  projects.filter((project) => isExisting(project) && !ids.includes(project.id)).map(({ id }) => id),
);
export const makeGetExistingActiveProjectsWithout = () => getOtherExistingIds;

// Active projects: neither archived nor removed, loading or failed

const getActiveByName = makeListSelector(() => isActive, byName);
export const makeGetSortedByNameActiveProjects = () => getActiveByName;

/** Removed projects too, in the order of the store. */
const getActive = makeListSelector(() => (project: ProjectRecord) => isLoaded(project) && !project.archived);
export const makeGetActiveProjects = () => getActive;

/** By name; those with more unread notifications come first, and the user's own arrangement goes before both. */
const sortActive = weakMapMemoize(
  (activeByName: Projects, notifications: Notifications, positions: Positions): Projects => {
    const flags = new Map<Id, number>();
    for (const { project } of getUnreadProjectsFlagNotifications(notifications ?? NO_ITEMS)) {
      if (project) flags.set(project.id, (flags.get(project.id) ?? 0) + 1);
    }
    const getFlags = ({ id }: ProjectRecord) => flags.get(id) ?? 0;
    const sorted = [...activeByName].sort((a, b) => getFlags(b) - getFlags(a));
    return positions ? arrangeByUser(sorted, positions) : sorted;
  },
);

const getSortedActive = (projects: Projects, notifications?: Notifications, positions?: Positions) => {
  const byItsName = getActiveByName(projects);
  return notifications?.length || positions
    ? sortActive(byItsName, notifications ?? null, positions ?? null)
    : byItsName;
};
export const makeGetSortedActiveProjects = () => getSortedActive;

const groupBySubteam = weakMapMemoize((sorted: Projects, subteams: readonly SubteamRecord[]): Projects => {
  const places = new Map<MaybeId, number>(subteams.map(({ id }, place) => [id, place]));
  const getPlace = ({ subteam }: ProjectRecord) => places.get(subteam) ?? -1;
  return [...sorted].sort((a, b) => getPlace(a) - getPlace(b));
});
/** Grouped in the order of the portfolios; projects outside of them come first. */
export const makeGetSortedBySubteamActiveProjects =
  () =>
  (
    projects: Projects,
    notifications: Notifications | undefined,
    positions: Positions | undefined,
    subteams: readonly SubteamRecord[],
  ) =>
    groupBySubteam(getSortedActive(projects, notifications, positions), subteams);

const getWithRoadmap = makeListSelector(
  () => (project: ProjectRecord) =>
    project.project_modules?.some(({ module_id, disabled }) => module_id === 'roadmap' && !disabled),
);
export const makeGetSortedActiveProjectsWithMilestonesEnabled =
  () => (projects: Projects, notifications?: Notifications) =>
    getWithRoadmap(getSortedActive(projects, notifications));

const getActiveOfUser = makeListSelector(
  (userId: MaybeId) => (project: ProjectRecord) =>
    isActive(project) && userId && (project.owner === userId || project.members?.includes(userId)),
  byName,
);
export const makeGetSortedByNameActiveUserProjects = () => getActiveOfUser;

type Milestones = readonly MilestoneRecord[];

/** The sorting of projects by a date that their milestones give them; those without one come last. */
const sortByMilestones = (getDate: (milestones: Milestones) => number) =>
  weakMapMemoize((projects: Projects, milestones: Milestones): Projects => {
    const milestonesOf = new Map<MaybeId, MilestoneRecord[]>();
    for (const milestone of milestones) {
      const siblings = milestonesOf.get(milestone.project);
      if (siblings) siblings.push(milestone);
      else milestonesOf.set(milestone.project, [milestone]);
    }
    const dates = new Map(projects.map(({ id }) => [id, getDate(milestonesOf.get(id) ?? NO_ITEMS)]));
    return [...getActiveByName(projects)].sort((a, b) => compareNumbers(dates.get(a.id)!, dates.get(b.id)!));
  });

const getSortedByEnd = sortByMilestones(
  (milestones) => milestones.reduce((latest, { end }) => Math.max(latest, end ?? 0), 0) || Infinity,
);
const getSortedByStart = sortByMilestones((milestones) =>
  milestones.reduce((earliest, { start }) => Math.min(earliest, start || Infinity), Infinity),
);
export const makeGetSortedByEndActiveProjects = () => getSortedByEnd;
export const makeGetSortedByStartActiveProjects = () => getSortedByStart;

// Archived ones too

const getArchivedByName = makeListSelector(
  () => (project: ProjectRecord) => isLoaded(project) && !project.removed && project.archived,
  byName,
);
export const makeGetSortedByNameArchivedProjects = () => getArchivedByName;

const getAllByName = makeListSelector(
  () => (project: ProjectRecord) => isLoaded(project) && !project.removed,
  byName,
);
export const makeGetSortedByNameProjects = () => getAllByName;

const getFiltered = makeListSelector(
  (term: string) => (project: ProjectRecord) =>
    !project.removed && project.name?.toLowerCase().includes(term.toLowerCase()),
);
export const makeGetFilteredProjects = () => getFiltered;

// Of a portfolio

const getOfSubteam = makeListSelector(isOfSubteam);
export const makeGetProjectsBySubteam = () => getOfSubteam;

const getOfSubteamByName = makeListSelector(isOfSubteam, byName);
const arrange = weakMapMemoize((projects: Projects, positions: NonNullable<Positions>): Projects =>
  arrangeByUser(projects, positions),
);
export const makeGetSortedProjectsBySubteam =
  () => (projects: Projects, subteamId: MaybeId, positions?: Positions) => {
    const sorted = getOfSubteamByName(projects, subteamId);
    return positions ? arrange(sorted, positions) : sorted;
  };

export const makeGetSortedActiveProjectsBySubteam =
  () => (projects: Projects, notifications: Notifications | undefined, subteamId: MaybeId) =>
    getOfSubteam(getSortedActive(projects, notifications), subteamId);

// Single facts

const getDemoProject = (projects: Projects) => projects.find(({ demo }) => demo);
export const makeGetDemoProject = () => getDemoProject;

const getIntegrations = weakMapMemoize((projects: Projects, projectId: MaybeId, provider: string) =>
  findProject(projects, projectId)?.integrations?.filter((integration) => integration.provider === provider),
);
export const makeGetProjectIntegrationsByProvider = () => getIntegrations;
