import { type ReactNode, startTransition, useCallback, useEffect, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useSelector } from 'react-redux';
import type { TasksViewConfigType } from '@/core/enums';
import { makeGetCustomFields } from '@/domain/custom_fields/selectors';
import { NO_ITEMS } from '@/domain/list_selector';
import { useCurrentUserRoleId } from '@/domain/permissions/provider';
import { getTasksParentsMap } from '@/domain/tasks/families';
import { filterTask as testTask } from '@/domain/tasks/filter';
import { createTasksView } from '@/domain/tasks_views/actions';
import type { CustomFieldRecord, Id, ProjectRecord, TaskRecord, UserRecord } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { autoSave } from './auto_save';
import type { TasksScreenType } from '../screen_groups';
import { getScreenColumns } from './columns';
import { offersArchived, splitFilter, withShownFields } from './conditions';
import {
  canBeShared,
  canHaveGroupBy,
  changeConfigItem,
  changeFilterItem,
  createDefaultViewConfig,
  getGroupBy,
  getStartConfig,
  getViewType,
  hasConditions,
  isSameConfig,
  makeGetTasksViews,
  type StoredConfig,
  type TasksViewFilter,
  type TasksViewScope,
  withoutTerm,
} from './config';
import { TasksViewContext, type TasksViewContextValue } from './context';

export interface TasksViewProviderProps {
  type: TasksViewScope;
  /** several kinds of screens may share one configuration */
  screenType: TasksScreenType;
  /** with the type "project" */
  projectId?: Id;
  defaultViewType?: TasksViewConfigType;
  /** shown whatever the configuration says */
  forcedViewType?: TasksViewConfigType;
  /** keep every change for the next time that the screen opens */
  autoSaveEnabled?: boolean;
  children: ReactNode;
}

type Changes = Pick<
  TasksViewContextValue,
  'setConfigItem' | 'setFilterItem' | 'resetFilter' | 'addFilterIgnoreTask'
>;

const NO_FILTER: TasksViewFilter = {};
const getTasksViews = makeGetTasksViews();
const getCustomFields = makeGetCustomFields();

/** Most screens have no filter: what it looks up is worked out when the first task is tested. */
function once<Value>(work: () => Value): () => Value {
  let result: { value: Value } | undefined;
  return () => (result ??= { value: work() }).value;
}
const byId = (projects: readonly ProjectRecord[]) =>
  new Map(projects.map((project) => [project.id, project]));

/**
 * Holds how one task screen shows its tasks. Mount it when the saved views are there (`useTasksViewsReady`): it
 * starts from them, and what happens to them later doesn't change an open screen.
 */
export function TasksViewProvider({
  type,
  screenType,
  projectId,
  defaultViewType,
  forcedViewType,
  autoSaveEnabled,
  children,
}: TasksViewProviderProps) {
  const { t } = useTranslation();
  const views = useSelector(({ tasksViews }: RootState) => getTasksViews(tasksViews.items, type, projectId));
  const [config, setConfig] = useState(() => getStartConfig(views, type, defaultViewType));
  // Apart from the configuration: it belongs to this visit and is never saved.
  const [term, setTerm] = useState<string>();
  const [filterIgnoreTasks, setFilterIgnoreTasks] = useState<readonly Id[]>(NO_ITEMS);

  const [screenTasks, setScreenTasks] = useState<readonly TaskRecord[]>(NO_ITEMS);
  const [screenUsers, setScreenUsers] = useState<readonly UserRecord[]>(NO_ITEMS);
  const [screenProjects, setScreenProjects] = useState<readonly ProjectRecord[]>(NO_ITEMS);
  const [screenCustomFields, setScreenCustomFields] = useState<readonly CustomFieldRecord[]>(NO_ITEMS);

  useEffect(() => {
    if (autoSaveEnabled) autoSave(type, projectId, config);
  }, [autoSaveEnabled, type, projectId, config]);

  const roleId = useCurrentUserRoleId();
  const shownFields = useSelector(({ customFields: { items, fetchInfo } }: RootState) => {
    const areKnown = fetchInfo.team.fetched && !fetchInfo.team.error;
    return config.filter?.fields && areKnown
      ? getCustomFields(items, roleId, projectId && 'task', projectId)
      : undefined;
  });
  const filter = useMemo(() => {
    const { own } = splitFilter(config.filter ?? NO_FILTER, screenType);
    const shown = shownFields ? withShownFields(own, shownFields) : own;
    return term ? { ...shown, term } : shown;
  }, [config.filter, screenType, shownFields, term]);
  const hasAppliedFilters = hasConditions(filter);

  const filterTask = useMemo(() => {
    const look = once(() => ({ parents: getTasksParentsMap(screenTasks), projects: byId(screenProjects) }));
    return (task: TaskRecord) => {
      const { parents, projects } = look();
      const ownerId = task.project || (task.task && parents.get(task.task)?.project) || '';
      return testTask(task, filter, screenUsers, screenTasks, projects.get(ownerId));
    };
  }, [filter, screenTasks, screenUsers, screenProjects]);

  const filteredTasks = useMemo(() => {
    if (!hasAppliedFilters) return screenTasks;
    const ignored = new Set(filterIgnoreTasks);
    return screenTasks.filter((task) => ignored.has(task.id) || filterTask(task));
  }, [hasAppliedFilters, screenTasks, filterIgnoreTasks, filterTask]);
  const getFilteredTasks = useCallback(() => filteredTasks, [filteredTasks]);

  // In transitions: what the user tapped or typed answers at once, and thousands of tasks are grouped after that.
  const changes = useMemo((): Changes => {
    const changeFilter = (change: (filter: TasksViewFilter) => TasksViewFilter) => {
      setConfig((current) => {
        const former = current.filter ?? NO_FILTER;
        const next = change(former);
        return next === former ? current : { ...current, filter: next };
      });
      setFilterIgnoreTasks(NO_ITEMS);
    };
    return {
      setConfigItem: (key, value) =>
        startTransition(() => setConfig((current) => changeConfigItem(current, key, value))),
      setFilterItem: (key, value, field) =>
        startTransition(() => {
          if (key === 'term') setTerm((value as string | null) ?? undefined);
          changeFilter((former) => (key === 'term' ? former : changeFilterItem(former, key, value, field)));
        }),
      resetFilter: () =>
        startTransition(() => {
          setTerm(undefined);
          changeFilter((former) => {
            const { own, others } = splitFilter(former, screenType);
            return hasConditions(own) ? others : former;
          });
        }),
      addFilterIgnoreTask: (taskId) => setFilterIgnoreTasks((ids) => [...ids, taskId]),
    };
  }, [screenType]);

  const savedViews = useMemo(() => {
    const nonAutoSaveViews = views.filter((view) => !view.is_auto_save);
    const matchingViews = nonAutoSaveViews
      .filter((view) => isSameConfig(view.config, config))
      .map(({ id }) => id);
    return {
      nonAutoSaveViews,
      matchingViews,
      hasChanges:
        !matchingViews.length && !isSameConfig(config, createDefaultViewConfig(type, defaultViewType)),
      saveCurrentView: (props: object) =>
        createTasksView({
          type,
          project_id: projectId,
          config: config as any,
          is_auto_save: false,
          ...props,
        }),
      setSelectedViewId: (viewId: Id) => {
        const selected: StoredConfig | undefined = views.find(({ id }) => id === viewId)?.config;
        if (selected) setConfig(withoutTerm(selected));
      },
    };
  }, [views, config, type, projectId, defaultViewType]);

  const { columnsOrder } = config;
  const screenColumns = useMemo(
    () => getScreenColumns(screenCustomFields, columnsOrder, t),
    [screenCustomFields, columnsOrder, t],
  );

  const value = useMemo((): TasksViewContextValue => {
    const configViewType = getViewType(forcedViewType ?? config.viewType);
    return {
      config: { ...config, filter, showArchived: config.showArchived && offersArchived(screenType) },
      filter,
      hasAppliedFilters,
      ...changes,
      setScreenTasks,
      setScreenUsers,
      setScreenProjects,
      setScreenCustomFields,
      screenTasks,
      filterTask,
      getFilteredTasks,
      filterIgnoreTasks,
      configViewType,
      canHaveGroupBy: canHaveGroupBy(configViewType),
      configGroupBy: getGroupBy(config.groupBy, configViewType, type),
      ...savedViews,
      canBeShared: canBeShared(type),
      screenColumns,
    };
  }, [
    forcedViewType,
    config,
    filter,
    hasAppliedFilters,
    changes,
    screenTasks,
    filterTask,
    getFilteredTasks,
    filterIgnoreTasks,
    type,
    screenType,
    savedViews,
    screenColumns,
  ]);

  return <TasksViewContext.Provider value={value}>{children}</TasksViewContext.Provider>;
}
