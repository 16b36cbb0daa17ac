import { cleanObject } from '@/core/utils';
import { getMasterToken, getTeamToken, getTeamUrl } from '@/store/accessors';
import type { Id, TasksViewRecord } from '@/store/records';

import { del, get, post, put, restCall } from './requests/call';
import { createFamily, family, listFamily } from './requests/families';
import type { Page } from './requests/fields';

interface TasksViewsQuery extends Page {
  /** missing: the views that belong to no project */
  projectId?: Id;
}

type ViewChanges = Partial<TasksViewRecord>;

export const fetchTasksViews = restCall(({ projectId, offset, limit }: TasksViewsQuery) =>
  get('tasks_layouts', { project_id: projectId, offset, limit }, { requires: 'items' }),
);

export const createTasksView = restCall((view: ViewChanges) =>
  post<TasksViewRecord>('tasks_layouts', {
    type: view.type,
    project_id: view.project_id,
    config: view.config,
    is_pinned: view.is_pinned,
    is_shared: view.is_shared,
    is_auto_save: view.is_auto_save,
    is_default: view.is_default,
    name: view.name,
  }),
);

const sendChanges = restCall(
  (id: Id, { config, is_shared, is_default, is_pinned, name }: ViewChanges, team: Team) =>
    put<TasksViewRecord>(
      `tasks_layouts/${id}`,
      { config, is_shared, is_default, is_pinned, name },
      { token: team.token, headers: { url: team.url } },
    ),
);

/** Whose view it is: by the time that a change goes out, another workspace may be open. */
interface Team {
  token?: string;
  url: string;
}

const getTeam = (): Team => ({ token: getTeamToken() || undefined, url: getTeamUrl() ?? '' });

const underWay = new Map<Id, Promise<TasksViewRecord>>();
const waiting = new Map<Id, { changes: ViewChanges; answer: Promise<TasksViewRecord> }>();

/**
 * A view changes with every tap on its settings, and two requests could arrive in either order. So one is under way
 * at a time, and what comes meanwhile follows as one, the newest values winning.
 */
export function updateTasksView(id: Id, changes: ViewChanges): Promise<TasksViewRecord> {
  const current = underWay.get(id);
  if (!current) return startUpdate(id, changes);

  const next = waiting.get(id);
  if (next) {
    Object.assign(next.changes, cleanObject(changes));
    return next.answer;
  }
  const merged = { ...changes };
  const team = getTeam();
  const sendNext = () => {
    waiting.delete(id);
    // Who has signed out meanwhile changes nothing any more.
    if (team.token && !getMasterToken()) throw new Error('Signed out');
    return startUpdate(id, merged, team);
  };
  const answer = current.then(sendNext, sendNext);
  waiting.set(id, { changes: merged, answer });
  return answer;
}

function startUpdate(id: Id, changes: ViewChanges, team = getTeam()) {
  const answer = sendChanges(id, changes, team).finally(() => {
    if (!waiting.has(id)) underWay.delete(id);
  });
  underWay.set(id, answer);
  return answer;
}

export const removeTasksView = restCall((id: Id) => del(`tasks_layouts/${id}`));

export const tasksViewsWorkers = [
  listFamily('TASKS_VIEWS_FETCH', fetchTasksViews, 'tasksViews'),
  createFamily('TASKS_VIEW_CREATE', createTasksView, ['tasksView'], ({ id }) => ({ tasksViewId: id })),
  // The screen goes on with the settings that its user has chosen, saved or not.
  family('TASKS_VIEW_UPDATE', updateTasksView, ['tasksViewId', 'tasksViewProps'], 'tasksView', null),
  family('TASKS_VIEW_REMOVE', removeTasksView, ['tasksViewId']),
];
