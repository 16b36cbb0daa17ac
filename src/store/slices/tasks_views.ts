import type { TasksViewRecord } from '@/store/records';
import {
  addition,
  createSlice,
  creation,
  listFetch,
  on,
  onItems,
  removal,
  toTombstone,
  update,
} from '@/store/entity_slice';
import { changeRecords, putFirst, withFields } from '@/store/record_list';
import type { EntitySlice, OwnerFetchStates } from '@/store/shapes';

/** `team`: the views that belong to no project, under "all". */
export type TasksViewsState = EntitySlice<
  TasksViewRecord,
  { team: OwnerFetchStates; project: OwnerFetchStates }
>;

const initialState: TasksViewsState = { items: [], fetchInfo: { team: { all: {} }, project: {} } };

const getKey = ({ projectId }: { projectId?: string }): 'project' | 'team' =>
  projectId ? 'project' : 'team';

const updateRecord = update('tasksView');

/** A task screen has one default view: a new one takes the mark from the others. */
const updateView = onItems<TasksViewRecord>((items, payload) => {
  const target = items.find(({ id }) => id === payload.tasksViewId);
  if (!target) return items;
  const updated: TasksViewRecord[] = updateRecord({ items }, payload).items;
  const { is_default } = payload.tasksViewProps ?? payload.tasksView ?? {};
  if (!is_default) return updated;
  return changeRecords(updated, (view) =>
    view.id !== target.id &&
    view.is_default &&
    view.type === target.type &&
    (!target.project_id || view.project_id === target.project_id)
      ? withFields(view, { is_default: false })
      : view,
  );
});

export const tasksViews = createSlice(initialState, {
  ...listFetch('TASKS_VIEWS_FETCH', 'tasksViews', {
    buckets: (query) => [[getKey(query), query.projectId ?? 'all']],
    lists: ({ project_id }, { projectId }) => (project_id ?? undefined) === projectId,
  }),
  ...creation('TASKS_VIEW_CREATE', 'tasksView', putFirst),
  TASKS_VIEW_ADD_SOCKET: addition('tasksView', putFirst),
  ...on(['TASKS_VIEW_UPDATE_REQUESTED', 'TASKS_VIEW_UPDATE_SOCKET'], updateView),
  TASKS_VIEW_REMOVE_SOCKET: removal('tasksView', toTombstone),
});
