import { startTransition, useCallback, useContext, useEffect, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { shallowEqual, useSelector } from 'react-redux';
import { extractId, removeDupes } from '@/core/utils';
import { makeListSelector, NO_ITEMS } from '@/domain/list_selector';
import { LocaleContext } from '@/core/locale';
import { makeGetExistingActiveProjects, makeGetProjects } from '@/domain/projects/selectors';
import { makeGetActiveProjectsTaskGroups } from '@/domain/task_groups/selectors';
import { useCurrentUser } from '@/domain/users/hooks';
import type {
  CustomFieldRecord,
  Id,
  LabelRecord,
  MilestoneRecord,
  ProjectRecord,
  TaskGroupRecord,
  TaskRecord,
  UserRecord,
} from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import type { FetchState } from '@/store/shapes';
import { useUpdatingMemo } from '@/core/utils/use_updating_memo';
import type { ViewTaskGroup } from './grouping';
import {
  CAPTION_KEYS,
  type Captions,
  getShownGroupBy,
  makeGetScreenGroups,
  sortForBoard,
  type TasksScreenType,
} from './screen_groups';
import { TasksViewContext } from './view/context';

/** What a task screen is made of. Lists must stay the same while nothing changes: each new one is grouped anew. */
export interface TaskLists {
  tasksScreenType: TasksScreenType;
  /** in the order in which groups without an order of their own show them */
  tasks?: readonly TaskRecord[];
  /** added while the screen shows them */
  completedTasks?: readonly TaskRecord[];
  archivedTasks?: readonly TaskRecord[];
  milestones?: readonly MilestoneRecord[];
  /** also of other projects: only the live ones of the screen's own count */
  taskGroups?: readonly TaskGroupRecord[];
  /**
   * How far the milestones and the statuses of each project have come. They are given together with those: read here,
   * they may be newer, and a list that has just come would count as hidden.
   */
  milestonesFetched?: FetchStates;
  taskGroupsFetched?: FetchStates;
  screenUsers?: readonly UserRecord[];
  customFields?: readonly CustomFieldRecord[];
  labels?: readonly LabelRecord[];
  userLabels?: readonly LabelRecord[];
  /** the records of the selected projects, and maybe others */
  projects?: readonly ProjectRecord[];
  selectedProjects?: readonly (Id | ProjectRecord)[];
  /** the one project of the screen */
  projectId?: Id;
}

type FetchStates = Readonly<Record<Id, FetchState | undefined>>;

const areLoaded = (states: FetchStates = {}, projectIds: readonly Id[]) =>
  projectIds.every((id) => states[id]?.fetched && !states[id].error);

const QUARTER_HOUR_MS = 15 * 60_000;

const getExistingIds = makeGetExistingActiveProjects();
const getProjects = makeGetProjects();
const getLiveTaskGroups = makeGetActiveProjectsTaskGroups();
const getTopLevel = makeListSelector(() => (task: TaskRecord) => !task.task);

/**
 * The groups in which a screen shows its tasks, as its view is set, and the ids of its projects. Groups, and what they
 * hold, stay the same while nothing changes in them.
 */
export function useScreenGroups(lists: TaskLists): {
  groups: readonly ViewTaskGroup[];
  /** false while the groups lag behind the given tasks */
  isCurrent: boolean;
  projectIds: readonly Id[];
} {
  const { tasksScreenType, projectId, selectedProjects = NO_ITEMS, projects = NO_ITEMS } = lists;
  const { screenUsers = NO_ITEMS, customFields = NO_ITEMS, labels = NO_ITEMS } = lists;
  const { milestones = NO_ITEMS, taskGroups = NO_ITEMS } = lists;
  const view = useContext(TasksViewContext);
  const { config, configGroupBy, screenTasks, getFilteredTasks, filter } = view;
  const groupBy = getShownGroupBy(configGroupBy, tasksScreenType, customFields);
  const { showCompleted, showArchived } = config;

  const selectedIds = useMemo(
    // A project that is still being made has no id, and nothing could be asked for.
    () => selectedProjects.map((project) => extractId(project)).filter(Boolean),
    [selectedProjects],
  );
  const projectIds = useMemo(
    () => (projectId ? removeDupes([...selectedIds, projectId], (id) => id) : selectedIds),
    [selectedIds, projectId],
  );
  const isCurrent = useHandOver(lists, selectedIds) === screenTasks;

  const { id: userId, role, role_id } = useCurrentUser() ?? {};
  const hiddenFor = useMemo(() => [role, role_id], [role, role_id]);
  const baseProps = useMemo(
    () => ({
      ...(tasksScreenType === 'user' && userId && { assignees: [userId] }),
      ...(projectId && { project: projectId }),
    }),
    [tasksScreenType, userId, projectId],
  );
  const captions = useCaptions();
  const locale = useContext(LocaleContext);
  // Most tasks are due at such a time, and days begin at one in every zone, but not always on the hour of UTC.
  const quarterHour = useUpdatingMemo(() => Math.floor(Date.now() / QUARTER_HOUR_MS), []);

  const [getScreenGroups] = useState(makeGetScreenGroups);
  const formatDate = useCallback(
    (date: string | number) => locale?.formatDate(date, 'dateTime') ?? String(date),
    [locale],
  );
  const groups = getScreenGroups({
    tasksScreenType,
    groupBy,
    tasks: sortForBoard(getFilteredTasks(), groupBy),
    isSearched: !!filter.term,
    screenTasks,
    baseProps,
    users: screenUsers,
    milestones,
    areListsLoaded: areLoaded(lists.milestonesFetched, projectIds),
    areStatusesLoaded: areLoaded(lists.taskGroupsFetched, projectIds),
    taskGroups: getLiveTaskGroups(taskGroups, projectIds),
    hiddenFor,
    labels,
    customFields,
    projects: getProjects(projects, selectedIds),
    selectedProjects: selectedIds,
    projectId,
    showCompleted,
    showArchived,
    captions,
    formatDate,
    quarterHour,
  });
  return { groups, isCurrent, projectIds };
}

/** Gives the provider of the view what its filter works on; returns the tasks. */
function useHandOver(lists: TaskLists, selectedIds: readonly Id[]) {
  const { tasksScreenType, tasks, completedTasks, archivedTasks } = lists;
  const { screenUsers = NO_ITEMS, customFields = NO_ITEMS } = lists;
  const { config, setScreenTasks, setScreenUsers, setScreenProjects, setScreenCustomFields } =
    useContext(TasksViewContext);
  const { showCompleted, showArchived } = config;

  const screenTasks = useMemo(() => {
    const added = [
      (showCompleted && completedTasks) || NO_ITEMS,
      (showArchived && archivedTasks) || NO_ITEMS,
    ];
    const given = tasks ?? NO_ITEMS;
    const shown = tasks && added.some((list) => list.length) ? given.concat(...added) : given;
    return tasksScreenType === 'user' || tasksScreenType === 'team' ? shown : getTopLevel(shown);
  }, [tasksScreenType, tasks, showCompleted, completedTasks, showArchived, archivedTasks]);
  // Compared by what they hold: if another project changed while a screen is drawn, it would be drawn anew in one step.
  const screenProjects = useSelector(
    ({ projects: { items } }: RootState) => getProjects(items, getExistingIds(items, selectedIds)),
    shallowEqual,
  );

  // Not at once: grouping thousands of tasks may wait for a tap, and a changed task redraws itself meanwhile.
  useEffect(() => startTransition(() => setScreenTasks(screenTasks)), [setScreenTasks, screenTasks]);
  useEffect(() => startTransition(() => setScreenUsers(screenUsers)), [setScreenUsers, screenUsers]);
  useEffect(
    () => startTransition(() => setScreenProjects(screenProjects)),
    [setScreenProjects, screenProjects],
  );
  useEffect(
    () => startTransition(() => setScreenCustomFields(customFields)),
    [setScreenCustomFields, customFields],
  );
  return screenTasks;
}

function useCaptions(): Captions {
  const { t } = useTranslation();
  return useMemo(
    () =>
      Object.fromEntries(Object.entries(CAPTION_KEYS).map(([id, key]) => [id, t(key)])) as Record<
        keyof Captions,
        string
      >,
    [t],
  );
}
