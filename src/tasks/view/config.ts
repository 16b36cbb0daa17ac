import { hashKey } from '@tanstack/react-query';
import { TasksViewConfigType } from '@/core/enums';
import { makeListSelector } from '@/domain/list_selector';
import type {
  CustomFieldRecord,
  Id,
  TasksViewConfig,
  TasksViewFilter,
  TasksViewRecord,
} from '@/store/records';

export type { TasksViewConfig, TasksViewFilter, TasksViewRecord } from '@/store/records';

/** The screens that share one configuration. The user's own tasks and those of the team are one: "myTasks". */
export type TasksViewScope = NonNullable<TasksViewRecord['type']>;
/** Or the id of a custom field. */
export type TaskGroupBy = NonNullable<TasksViewConfig['groupBy']>;

/** As it comes from the service: a view saved elsewhere may lack what that place doesn't know. */
export type StoredConfig = Partial<TasksViewConfig>;

const OF_MANY_PROJECTS: readonly TasksViewScope[] = [
  'myTasks',
  'myTasksCalendar',
  'allTasks',
  'allTasksCalendar',
];
const SHARED: readonly TasksViewScope[] = ['allTasks', 'allTasksCalendar', 'project', 'workloads'];
const GROUPED: readonly string[] = ['kanban', 'table', 'timeline', 'swimlane'];

const DEFAULT_CONFIG = {
  filter: {},
  selectedProjects: [],
  excludedProjects: [],
  selectProjectsVisible: true,
  showArchived: false,
  showSubtasks: false,
  collapsedTaskGroups: ['thisWeek', 'thisMonth', 'other', 'noDueDate'],
  sortBy: null,
  hiddenColumns: ['start_date', 'created_at', 'completed_on', 'reminder', 'story_points', 'tracked_time'],
  columnsOrder: [],
  hiddenFields: ['custom_fields'],
  calendarPeriod: 'month',
  timelinePeriod: 'day',
  calendarHidden: false,
} satisfies StoredConfig;

export function createDefaultViewConfig(
  type: TasksViewScope,
  viewType: TasksViewConfigType = 'kanban',
): TasksViewConfig {
  const isOfMany = OF_MANY_PROJECTS.includes(type);
  return {
    ...DEFAULT_CONFIG,
    viewType,
    groupBy: isOfMany ? 'dueDate' : viewType === 'table' ? 'milestone' : null,
    showCompleted: !isOfMany,
  };
}

/** Whether they say the same: the order of keys and keys that are unset make no difference. */
export const isSameConfig = (one: unknown, other: unknown): boolean =>
  one === other || hashKey([one]) === hashKey([other]);

const getTasksViews = makeListSelector((type: TasksViewScope, projectId: Id | null | undefined) => {
  return (view: TasksViewRecord) =>
    !view.removed && view.type === type && (projectId ? view.project_id === projectId : !view.project_id);
});
/** The saved views of a project's tasks or, without a project, of a screen with the tasks of many. */
export const makeGetTasksViews = () => getTasksViews;

/** What was searched for last is of no interest when the screen opens again. */
export function withoutTerm(config: StoredConfig): StoredConfig {
  if (!config.filter?.term) return config;
  const { term: _term, ...filter } = config.filter;
  return { ...config, filter };
}

/** What a screen starts with: as it was left, else the default view, else the app's own defaults. */
export function getStartConfig(
  views: readonly TasksViewRecord[],
  type: TasksViewScope,
  defaultViewType?: TasksViewConfigType,
): StoredConfig {
  const saved = views.find((view) => view.is_auto_save) ?? views.find((view) => view.is_default);
  return withoutTerm(saved?.config ?? createDefaultViewConfig(type, defaultViewType));
}

// Changes: each gives the same configuration back when nothing differs

export function changeConfigItem<Key extends keyof TasksViewConfig>(
  config: StoredConfig,
  key: Key,
  value: TasksViewConfig[Key],
): StoredConfig {
  if (isSameConfig(config[key], value)) return config;
  const changed = { ...config, [key]: value };
  if (key !== 'viewType') return changed;
  if (value === 'table') return { ...changed, groupBy: 'milestone' };
  return value === 'kanban' || value === 'swimlane' ? { ...changed, groupBy: null } : changed;
}

export type FilteredField = Pick<CustomFieldRecord, 'id' | 'type'>;

/** Null takes the condition away. A custom field is named beside the key "fields". */
export function changeFilterItem(
  filter: TasksViewFilter,
  key: keyof TasksViewFilter,
  value: unknown,
  field?: FilteredField,
): TasksViewFilter {
  if (key !== 'fields') return isSameConfig(filter[key], value) ? filter : { ...filter, [key]: value };
  if (!field) return filter;
  const { [field.id]: _former, ...others } = filter.fields ?? {};
  const condition = { id: field.id, type: field.type ?? 'text', value };
  return { ...filter, fields: value == null ? others : { ...others, [field.id]: condition } };
}

// What follows from a configuration

export const hasConditions = (filter: TasksViewFilter): boolean =>
  Object.entries(filter).some(([key, value]) =>
    key === 'fields' ? !!value && Object.keys(value).length > 0 : value != null && value !== '',
  );

export const canBeShared = (type: TasksViewScope): boolean => SHARED.includes(type);

export const getViewType = (viewType: string | undefined): TasksViewConfigType =>
  Object.values(TasksViewConfigType).find((known) => known === viewType) ?? 'kanban';

export const canHaveGroupBy = (viewType: string): boolean => GROUPED.includes(viewType);

export function getGroupBy(
  groupBy: TasksViewConfig['groupBy'] | undefined,
  viewType: string,
  type: TasksViewScope,
): TaskGroupBy | undefined {
  if (!canHaveGroupBy(viewType)) return undefined;
  if (groupBy) return groupBy;
  if (type === 'myTasks' || type === 'allTasks') return 'dueDate';
  return type === 'project' ? 'taskGroup' : undefined;
}
