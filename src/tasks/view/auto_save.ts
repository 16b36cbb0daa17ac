import { useCallback, useDeferredValue, useState } from 'react';
import { useSelector } from 'react-redux';
import { alreadyTold } from '@/core/errors';
import { isTempId } from '@/core/utils';
import { isUnasked } from '@/domain/fetch_missing';
import { NO_ITEMS } from '@/domain/list_selector';
import { createTasksView, fetchTasksViews, updateTasksView } from '@/domain/tasks_views/actions';
import { countDepartures, store } from '@/store';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { useMissingLists } from '../use_missing_lists';
import {
  isSameConfig,
  makeGetTasksViews,
  type StoredConfig,
  type TasksViewScope,
  withoutTerm,
} from './config';

const getTasksViews = makeGetTasksViews();

const getFetchState = ({ tasksViews: { fetchInfo } }: RootState, projectId?: Id) =>
  (projectId ? fetchInfo.project[projectId] : fetchInfo.team.all) ?? {};

const findAutoSavedView = ({ tasksViews: { items } }: RootState, type: TasksViewScope, projectId?: Id) =>
  getTasksViews(items, type, projectId).find((view) => view.is_auto_save);
const getAutoSavedView = (type: TasksViewScope, projectId?: Id) =>
  findAutoSavedView(store.getState(), type, projectId);

/** After a long break the views are read again, and a screen needn't wait for that: it starts as it was left. */
const hasStart = (state: RootState, projectId?: Id) =>
  !!getFetchState(state, projectId).fetched ||
  !!findAutoSavedView(state, projectId ? 'project' : 'myTasks', projectId);

/** Writes the configuration into the view that keeps a screen as it was left. */
export function autoSave(type: TasksViewScope, projectId: Id | undefined, config: StoredConfig): void {
  const view = getAutoSavedView(type, projectId);
  if (!view) {
    // Without the list of views nobody knows whether the service has one already; it wants only one.
    const { fetched, error } = getFetchState(store.getState(), projectId);
    if (fetched && !error) void createAutoSavedView(type, projectId, config);
  } else if (!isSameConfig(withoutTerm(view.config ?? {}), config)) {
    // Before the service has given the view its id, the store alone keeps the change.
    updateView(view.id, config, isTempId(view.id));
  }
}

const updateView = (id: Id, config: StoredConfig, storeOnly?: boolean) =>
  updateTasksView(id, { config } as object, storeOnly).catch(alreadyTold);

async function createAutoSavedView(type: TasksViewScope, project_id: Id | undefined, config: StoredConfig) {
  const props = { type, project_id, config, is_auto_save: true, name: 'Autosave' };
  try {
    await createTasksView(props as object);
  } catch {
    return; // the user has been told, and the next change tries again
  }
  const view = getAutoSavedView(type, project_id);
  if (view?.config && !isTempId(view.id) && !isSameConfig(view.config, config)) {
    void updateView(view.id, view.config);
  }
}

/**
 * Fetches the saved views, those of one project for good or of many, and says whether that has ended, well or not. A
 * screen waits for it: it starts from what they hold. Once true it stays so within the team, though a list that has
 * failed is fetched again when the connection is back.
 */
export function useTasksViewsReady(projectId?: Id): boolean {
  const canStart = useSelector((state: RootState) => hasStart(state, projectId));
  // A screen stays through a change of workspace, but must not go on there with the settings of the former one.
  const team = useSelector(countDepartures);
  const [readyIn, setReadyIn] = useState(canStart ? team : undefined);
  if (canStart && readyIn !== team) setReadyIn(team);

  const getMissing = useCallback(
    (state: RootState) => (isUnasked(getFetchState(state, projectId)) ? [projectId ?? 'all'] : NO_ITEMS),
    [projectId],
  );
  const fetch = useCallback(() => fetchTasksViews(projectId), [projectId]);
  useMissingLists(getMissing, fetch);
  // The tasks take the place of their skeleton in the background: the taps of that moment don't wait for them.
  const isReady = readyIn === team;
  return useDeferredValue(isReady) && isReady;
}
