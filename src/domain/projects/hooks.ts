import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import { useFetchedRecord } from '@/domain/fetch_missing';
import { NO_ITEMS } from '@/domain/list_selector';
import { fetchProject } from '@/domain/projects/actions';
import {
  makeGetProject,
  makeGetSortedActiveProjects,
  makeGetSortedByNameArchivedProjects,
} from '@/domain/projects/selectors';
import { type QueryLikeResult, toQueryLike } from '@/domain/query_like';
import { useSubteams } from '@/domain/subteams/hooks';
import { useCurrentUserId, useCurrentUserRole } from '@/domain/users/hooks';
import { makeGetResolvedProjectUsers } from '@/domain/users/selectors';
import type { Id, ProjectRecord, UserRecord } from '@/store/records';
import type { RootState } from '@/store/root_reducer';

type MaybeId = Id | null | undefined;

const getProject = makeGetProject();
const getSortedActiveProjects = makeGetSortedActiveProjects();
const getArchivedProjects = makeGetSortedByNameArchivedProjects();
const getProjectUsers = makeGetResolvedProjectUsers();

/** The active projects by name; with ids only those among them. */
export function useProjects(ids?: readonly Id[]): QueryLikeResult<ProjectRecord> {
  const projects = useSelector((state: RootState) => getSortedActiveProjects(state.projects.items));
  const chosen = useMemo(
    () => (ids ? projects.filter(({ id }) => ids.includes(id)) : projects),
    [projects, ids],
  );
  return toQueryLike(chosen);
}

export const useArchivedProjects = (): QueryLikeResult<ProjectRecord> =>
  toQueryLike(useSelector((state: RootState) => getArchivedProjects(state.projects.items)));

export const useProject = (projectId: MaybeId): ProjectRecord | undefined =>
  useSelector((state: RootState) => getProject(state.projects.items, projectId));

const findProject = ({ projects }: RootState, id: Id) => getProject(projects.items, id);

/** An archived project is in no list of the first load, and fetched by itself. */
export function useFetchedProject(projectId: Id): ProjectRecord | undefined {
  const isListLoaded = useSelector(({ projects }: RootState) => projects.fetchInfo.fetched);
  return useFetchedRecord(projectId, findProject, fetchProject, !isListLoaded);
}

/**
 * Whether the project has gone since the caller got it: somebody has deleted or archived it, or taken the user out of it.
 */
export function useIsProjectLost(projectId: MaybeId): boolean {
  const project = useProject(projectId);
  const isThere = !!project && !project.removed && !project.refused && !project.archived;
  const [lastThere, setLastThere] = useState<MaybeId>(null);
  if (isThere && lastThere !== projectId) setLastThere(projectId);
  return !!projectId && !isThere && lastThere === projectId;
}

export const useProjectName = (projectId: MaybeId): string | undefined => useProject(projectId)?.name;

/** Off counts also what isn't known: a project that isn't loaded, and a module that it doesn't have. */
export function useProjectModuleDisabled(projectId: MaybeId, moduleName: string): boolean {
  const entry = useProject(projectId)?.project_modules?.find(({ module_id }) => module_id === moduleName);
  return entry ? !!entry.disabled : true;
}

export const useProjectHasAutoMilestones = (projectId: MaybeId): boolean =>
  !!useProject(projectId)?.auto_milestones;

/** Every project may be asked for the files of all its folders at once. */
export const useProjectQueryAllFiles = (_projectId: MaybeId): boolean => true;

/** The project's owner and members. */
export function useResolvedProjectUsers(projectId: MaybeId): readonly UserRecord[] {
  const project = useProject(projectId);
  return useSelector(({ users }: RootState) =>
    project ? getProjectUsers(project, users.items, NO_ITEMS) : NO_ITEMS,
  );
}

export const useProjectUsers = (projectId: MaybeId): QueryLikeResult<UserRecord> =>
  toQueryLike(useResolvedProjectUsers(projectId));

/** The first project of the first portfolio; null without a portfolio. */
export function useFirstProjectId(): Id | null | undefined {
  const { data: projects } = useProjects();
  const [subteam] = useSubteams(projects).data;
  return subteam ? projects.find((project) => project.subteam === subteam.id)?.id : null;
}

/** A project can hide its people from guests. */
export function useCanViewOtherUsers(projectId: MaybeId): boolean {
  const isGuest = useCurrentUserRole() === 'client';
  const project = useProject(projectId);
  return !(isGuest && project?.hide_users_from_guests);
}

/** Those of the people whom the user may find: a guest nobody whom they share only projects with that hide theirs. */
export function useFindablePeople(people: readonly UserRecord[]): readonly UserRecord[] {
  const isGuest = useCurrentUserRole() === 'client';
  const ownId = useCurrentUserId();
  const projects = useSelector((state: RootState) => state.projects.items);
  return useMemo(() => {
    if (!isGuest || !projects.some((project) => project.hide_users_from_guests)) return people;
    const known = new Set(
      projects.flatMap(({ hide_users_from_guests, owner, members = [] }) =>
        hide_users_from_guests ? [] : [owner, ...members],
      ),
    );
    return people.filter(({ id }) => id === ownId || known.has(id));
  }, [isGuest, ownId, projects, people]);
}

const MODULE_TITLES: Record<string, string> = {
  dashboard: 'project:Dashboard',
  discussions: 'chat:Discussions',
  docs: 'doc:Docs',
  files: 'file:Files',
  roadmap: 'milestone:Roadmap',
  task: 'task:Tasks',
  calendar: 'date:Calendar',
  forms: 'form:Forms',
};
const NAMESPACES = ['project', 'form', 'file', 'doc', 'chat', 'milestone', 'task', 'date'];

/** What a module is called that the team has given no name; an embedded page has none but its own. */
export function useProjectModuleDefaultName(moduleName: string): string {
  const { t } = useTranslation(NAMESPACES);
  const key = MODULE_TITLES[moduleName];
  return key ? t(key) : '';
}
