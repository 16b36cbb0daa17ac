import { useEffect, useMemo } from 'react';
import { useSelector, useStore } from 'react-redux';
import { alreadyTold } from '@/core/errors';
import { isUnasked, tryAllAgain } from '@/domain/fetch_missing';
import { NO_ITEMS } from '@/domain/list_selector';
import { fetchMilestones } from '@/domain/milestones/actions';
import { makeGetActiveProjects } from '@/domain/projects/selectors';
import { fetchTaskGroups } from '@/domain/task_groups/actions';
import type { FetchState, ListProgress } from '@/store/shapes';
import type { DateRange } from '@/domain/tasks/dates';
import { fetchTasks } from '@/domain/tasks/actions';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { useMissingLists } from './use_missing_lists';

// They draw nothing and bring what a task screen shows into the store. Several may want the same list: each looks
// at the very moment that it sends whether somebody has asked already.

type FetchInfo = Readonly<Record<string, FetchState>> | undefined;

interface ProjectProps {
  projectId?: Id | null;
  /** without `projectId`; all of them are asked for together */
  projectIds?: readonly Id[];
}

const useProjectIds = ({ projectId, projectIds = NO_ITEMS }: ProjectProps) =>
  useMemo(() => (projectId ? [projectId] : projectIds), [projectId, projectIds]);

const getActiveProjects = makeGetActiveProjects();

/** Those of the projects whose list is wanted; archived ones and those that are still loading must wait. */
const getMissingOfActive = (ids: readonly Id[], { projects }: RootState, fetchInfo: FetchInfo) => {
  const open = ids.filter((id) => isUnasked(fetchInfo?.[id]));
  if (!open.length) return open;
  const active = new Set(getActiveProjects(projects.items).map(({ id }) => id));
  return open.filter((id) => active.has(id));
};

const fetchTaskGroupsOf = (projectIds: readonly Id[]) => fetchTaskGroups({ projectIds: [...projectIds] });
const fetchMilestonesOf = (projectIds: readonly Id[]) => fetchMilestones({ projectIds: [...projectIds] });

/** The statuses of projects. */
export function TaskGroupsFetcher(props: ProjectProps) {
  const ids = useProjectIds(props);
  const getMissing = useMemo(
    () => (state: RootState) => getMissingOfActive(ids, state, state.taskGroups.fetchInfo.project),
    [ids],
  );
  useMissingLists(getMissing, fetchTaskGroupsOf);
  return null;
}

/** The lists and milestones of projects. */
export function MilestonesFetcher(props: ProjectProps) {
  const ids = useProjectIds(props);
  const getMissing = useMemo(
    () => (state: RootState) => getMissingOfActive(ids, state, state.milestones.fetchInfo.project),
    [ids],
  );
  useMissingLists(getMissing, fetchMilestonesOf);
  return null;
}

type TaskQuery = Parameters<typeof fetchTasks>[0];

/** One kind of task list, of all the projects that lack it. */
function useProjectTasks(ids: readonly Id[], group: string, query: TaskQuery) {
  const getMissing = useMemo(
    () => (state: RootState) => ids.filter((id) => isUnasked(state.tasks.fetchInfo[group]?.[id])),
    [ids, group],
  );
  const fetch = useMemo(
    () => (missing: readonly Id[]) =>
      fetchTasks({
        ...(missing.length === 1 ? { projectId: missing[0] } : { projectIds: [...missing] }),
        // Always: the store doesn't tell a list with subtasks from one without, and some screens need them.
        includeSubtasks: true,
        ...query,
      }),
    [query],
  );
  useMissingLists(getMissing, fetch);
}

const OPEN = { order: 'dueDate:ASC' };
const OPEN_SUBTASKS = { ...OPEN, subtasks: true };
const COMPLETED = { completed: true };
const ARCHIVED = { archived: true };

interface ProjectTasksProps extends ProjectProps {
  /** subtasks alone */
  subtasks?: boolean;
  completed?: boolean;
  archived?: boolean;
  withTaskGroups?: boolean;
}

/** The open tasks of projects, and on demand the completed and archived ones. */
export function ProjectTasksFetcher({
  subtasks,
  completed,
  archived,
  withTaskGroups,
  ...props
}: ProjectTasksProps) {
  const ids = useProjectIds(props);
  useProjectTasks(ids, subtasks ? 'project-subtasks' : 'project', subtasks ? OPEN_SUBTASKS : OPEN);
  useProjectTasks(completed ? ids : NO_ITEMS, 'project-completed', COMPLETED);
  useProjectTasks(archived ? ids : NO_ITEMS, 'project-archived', ARCHIVED);
  return withTaskGroups && ids.length ? <TaskGroupsFetcher projectIds={ids} /> : null;
}

/** For a choice of a project's open tasks: one that could not be loaded must not look empty. */
export function useFailedTasks(projectId: Id | null | undefined): ListProgress | undefined {
  const hasFailed = useSelector(
    ({ tasks }: RootState) => !!projectId && !!tasks.fetchInfo.project?.[projectId]?.error,
  );
  return hasFailed ? { status: 'failed', tryAgain: tryAllAgain } : undefined;
}

interface UserTasksProps {
  userId?: Id | null;
  completed?: boolean;
  /** Only tasks of these days. Keep the same object, and the same `onLoad`: new ones fetch anew. */
  rangeFilter?: DateRange;
  onLoad?: (userId: Id) => void;
  enabled?: boolean;
}

/** The open tasks of a member, then on demand the completed ones. */
export function UserTasksFetcher({ userId, completed, rangeFilter, onLoad, enabled = true }: UserTasksProps) {
  const store = useStore<RootState>();
  // The store doesn't keep the state of lists within a range, and what happens to whole lists is none of theirs.
  const trackedId = rangeFilter ? '' : (userId ?? '');
  const openState = useSelector(({ tasks }: RootState) => tasks.fetchInfo['user-open']?.[trackedId]);
  const completedState = useSelector(
    ({ tasks }: RootState) => tasks.fetchInfo['user-completed']?.[trackedId],
  );

  useEffect(() => {
    if (!enabled || !userId) return;
    const isMissing = (group: string) => isUnasked(store.getState().tasks.fetchInfo[group]?.[userId]);
    const load = async () => {
      if (isMissing('user-open')) {
        const { start: from, end: to } = rangeFilter ?? {};
        await fetchTasks({
          userId,
          completed: false,
          includeSubtasks: true,
          from: from ?? undefined,
          to: to ?? undefined,
          ...OPEN,
        });
      }
      if (completed && isMissing('user-completed')) {
        const { start: completedFrom, end: completedTo } = rangeFilter ?? {};
        await fetchTasks({
          completedBy: userId,
          completed: true,
          includeSubtasks: true,
          completedFrom: completedFrom ?? undefined,
          completedTo: completedTo ?? undefined,
        });
      }
      onLoad?.(userId);
    };
    load().catch(alreadyTold);
  }, [enabled, userId, completed, rangeFilter, onLoad, openState, completedState, store]);

  return null;
}
