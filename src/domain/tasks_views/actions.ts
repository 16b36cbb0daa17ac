/*
 * Turns calls about task views into store actions and hands back a promise for each. Fetching goes
 * through `fetchResources`, creating and updating through `dispatchPromise`.
 */
import { createTempId } from '@/core/utils';
import { dispatchPromise, fetchResources } from '@/store';
import type { Id, TasksViewRecord } from '@/store/records';

const DEFAULT_TASKS_VIEW = { is_shared: false, is_default: false, is_auto_save: false, is_pinned: false };

/** Without a project those that belong to none. */
export const fetchTasksViews = (projectId?: Id, fetchAll?: boolean): Promise<any> =>
  fetchResources('TASKS_VIEWS_FETCH_REQUESTED', { projectId }, fetchAll);

/**
 * The order of the spreads matters: props override the defaults, even with an explicit undefined,
 * while a temporary id and the current time replace any `id` or `created_at` in them.
 */
export const createTasksView = (props: Partial<TasksViewRecord>): Promise<TasksViewRecord> =>
  dispatchPromise({
    type: 'TASKS_VIEW_CREATE_REQUESTED',
    payload: {
      tasksView: {
        ...DEFAULT_TASKS_VIEW,
        ...props,
        id: createTempId(),
        created_at: new Date().toISOString(),
      },
    },
  });

/** With `preventSave` only the store changes. */
export const updateTasksView = (
  tasksViewId: Id,
  tasksViewProps: Partial<TasksViewRecord>,
  preventSave?: boolean,
): Promise<any> =>
  dispatchPromise({
    type: 'TASKS_VIEW_UPDATE_REQUESTED',
    payload: { tasksViewId, tasksViewProps },
    preventSave,
  });
