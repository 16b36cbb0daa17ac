import { createContext } from 'react';
import type { TasksViewConfigType } from '@/core/enums';
import { NO_ITEMS } from '@/domain/list_selector';
import type { CustomFieldRecord, Id, ProjectRecord, TaskRecord, UserRecord } from '@/store/records';
import type { TasksViewColumn } from './columns';
import type {
  FilteredField,
  StoredConfig,
  TaskGroupBy,
  TasksViewConfig,
  TasksViewFilter,
  TasksViewRecord,
} from './config';

/** How a task screen shows its tasks, and what changes that. */
export interface TasksViewContextValue {
  config: StoredConfig;
  filter: TasksViewFilter;
  setConfigItem: <Key extends keyof TasksViewConfig>(key: Key, value: TasksViewConfig[Key]) => void;
  /** null takes the condition away; a custom field is named beside the key "fields" */
  setFilterItem: (key: keyof TasksViewFilter, value: unknown, field?: FilteredField) => void;
  resetFilter: () => void;
  hasAppliedFilters: boolean;

  // What the filter and the columns work on. Hand in lists that stay the same while nothing changes: each new one
  // draws the screen again.
  setScreenTasks: (tasks: readonly TaskRecord[]) => void;
  setScreenUsers: (users: readonly UserRecord[]) => void;
  setScreenProjects: (projects: readonly ProjectRecord[]) => void;
  setScreenCustomFields: (fields: readonly CustomFieldRecord[]) => void;
  screenTasks: readonly TaskRecord[];

  filterTask: (task: TaskRecord) => TaskRecord | undefined;
  /** the same list until something changes */
  getFilteredTasks: () => readonly TaskRecord[];
  /** keeps a task visible whatever the filter says, until the filter changes */
  addFilterIgnoreTask: (taskId: Id) => void;
  filterIgnoreTasks: readonly Id[];

  configViewType: TasksViewConfigType;
  canHaveGroupBy: boolean;
  configGroupBy: TaskGroupBy | undefined;

  nonAutoSaveViews: readonly TasksViewRecord[];
  /** the ids of those that say the same as the current configuration */
  matchingViews: readonly Id[];
  hasChanges: boolean;
  canBeShared: boolean;
  saveCurrentView: (props: Partial<TasksViewRecord>) => Promise<Partial<TasksViewRecord>>;
  setSelectedViewId: (viewId: Id) => void;

  screenColumns: readonly TasksViewColumn[];
}

const nothing = () => undefined;

/** Without a provider a screen shows no tasks and changes nothing. */
export const TasksViewContext = createContext<TasksViewContextValue>({
  config: { viewType: 'kanban', filter: {} },
  filter: {},
  setConfigItem: nothing,
  setFilterItem: nothing,
  resetFilter: nothing,
  hasAppliedFilters: false,
  setScreenTasks: nothing,
  setScreenUsers: nothing,
  setScreenProjects: nothing,
  setScreenCustomFields: nothing,
  screenTasks: NO_ITEMS,
  filterTask: nothing,
  getFilteredTasks: () => NO_ITEMS,
  addFilterIgnoreTask: nothing,
  filterIgnoreTasks: NO_ITEMS,
  configViewType: 'kanban',
  canHaveGroupBy: true,
  configGroupBy: undefined,
  nonAutoSaveViews: NO_ITEMS,
  matchingViews: NO_ITEMS,
  hasChanges: false,
  canBeShared: false,
  saveCurrentView: () => Promise.resolve({}),
  setSelectedViewId: nothing,
  screenColumns: NO_ITEMS,
});

/** Whether a status may have tasks that the screen doesn't show. Apart, since the menus of the groups want it alone. */
export const ShowsPartContext = createContext(false);
