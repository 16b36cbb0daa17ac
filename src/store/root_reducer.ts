import { combineReducers } from 'redux';
import { forgetFailedFetches, markUnfetched } from '@/store/fetch_state';
import { changeBuckets, getFragment } from '@/store/entity_slice';
import { concealHidden, concealProject } from '@/store/hidden_records';
import { changeRecords, dropRecords } from '@/store/record_list';
import type { Id } from '@/store/records';
import { takeBack } from '@/store/take_back';
import type { Action } from '@/store/shapes';
import { appMobile, appProps, backgroundTasks, chatMobile, teamChat, userActions } from '@/store/slices/app';
import { checklists } from '@/store/slices/checklists';
import { connectedCalendars } from '@/store/slices/connected_calendars';
import { customFields } from '@/store/slices/custom_fields';
import { discussions } from '@/store/slices/discussions';
import { docs } from '@/store/slices/docs';
import { embeds } from '@/store/slices/embeds';
import { externalAccounts } from '@/store/slices/external_accounts';
import { externalCalendar } from '@/store/slices/external_calendar';
import { files } from '@/store/slices/files';
import { folders } from '@/store/slices/folders';
import { goalGroups, goals } from '@/store/slices/goals';
import { messages } from '@/store/slices/messages';
import { milestones } from '@/store/slices/milestones';
import { projectTemplates } from '@/store/slices/project_templates';
import { projects } from '@/store/slices/projects';
import { recursionRules } from '@/store/slices/recursion_rules';
import { roles } from '@/store/slices/roles';
import { auth } from '@/store/slices/session';
import { subscriptions } from '@/store/slices/subscriptions';
import { subteams } from '@/store/slices/subteams';
import { taskGroups } from '@/store/slices/task_groups';
import { tasks } from '@/store/slices/tasks';
import { tasksViews } from '@/store/slices/tasks_views';
import { annotations, automations, forms, projectActivity } from '@/store/slices/team_extras';
import { teams } from '@/store/slices/teams';
import { templates } from '@/store/slices/templates';
import { userState } from '@/store/slices/user_state';
import { users } from '@/store/slices/users';

const slices = {
  appMobile,
  auth,
  appProps,
  users,
  teams,
  files,
  projects,
  discussions,
  messages,
  taskGroups,
  tasks,
  docs,
  milestones,
  teamChat,
  userActions,
  subscriptions,
  projectTemplates,
  customFields,
  chatMobile,
  subteams,
  recursionRules,
  backgroundTasks,
  externalAccounts,
  externalCalendar,
  userState,
  embeds,
  folders,
  roles,
  automations,
  projectActivity,
  annotations,
  connectedCalendars,
  tasksViews,
  forms,
  templates,
  checklists,
  goals,
  goalGroups,
};

export type RootState = { [Key in keyof typeof slices]: ReturnType<(typeof slices)[Key]> };

const reduceSlices = combineReducers(slices);

export const rootReducer = (state: RootState | undefined, action: Action): RootState =>
  concealHidden(reduce(state, action), state);

function reduce(state: RootState | undefined, action: Action): RootState {
  if (state && action.type === 'MARK_ALL_FOR_REFETCH') return markAllForRefetch(state);
  if (state && action.type === 'CONNECTION_RESTORED') return forgetFailedFetches(state);
  if (state && action.type === 'REQUEST_REFUSED') {
    return withoutGhosts(takeBack(state, action.payload.before, action.payload.after), state);
  }
  if (state && action.type === 'LISTS_DOUBTED') return markListsForRefetch(state, action.payload.slice);
  if (state && action.type === 'REFETCH_PROJECT_FILES') {
    return markFilesForRefetch(state, action.payload.projectId);
  }
  return [action, ...(action.newer ?? [])].reduce(reduceOne, state) as RootState;
}

function reduceOne(state: RootState | undefined, action: Action): RootState {
  const reduced = reduceSlices(state, action);
  const isLoss = action.type === 'PROJECT_KICK_SOCKET' || action.type === 'PROJECT_REMOVE_SOCKET';
  return isLoss ? concealProject(reduced, action.payload.projectId) : reduced;
}

/**
 * Whoever deletes what they have just made waits until the service has made it. When that fails, or the deletion is
 * refused, the copy that waited here has gone, and must not come back.
 */
function withoutGhosts(state: RootState, before: RootState): RootState {
  const slices = Object.entries(state).map(([key, slice]: [string, any]) => {
    const held = new Set((before as any)[key].items?.map(getFragment));
    const items = dropRecords(
      slice.items ?? [],
      (record) => !!getFragment(record) && !held.has(getFragment(record)),
    );
    return [key, !slice.items || items === slice.items ? slice : { ...slice, items }];
  });
  return Object.fromEntries(slices);
}

/** The app asks at once for the others, which everybody needs. */
const REFETCHED_LISTS = [
  'tasks',
  'taskGroups',
  'milestones',
  'discussions',
  'messages',
  'docs',
  'files',
  'folders',
  'embeds',
  'customFields',
  'templates',
  'tasksViews', // those of projects
  'externalAccounts',
  'connectedCalendars',
];

/**
 * After a long break the events that were missed can't be had any more. What the store holds stays on the screens,
 * and whoever shows it asks for it again.
 */
function markAllForRefetch(state: RootState): RootState {
  const marked = Object.entries(state).map(([key, slice]: [string, any]) => [
    key,
    {
      ...slice,
      ...(slice.items && { items: changeRecords(slice.items, markForRefetch) }),
      ...(REFETCHED_LISTS.includes(key) && { fetchInfo: markUnfetched(slice.fetchInfo) }),
    },
  ]);
  return Object.fromEntries(marked);
}

/** The service doesn't know yet what was just made here. */
const markForRefetch = (record: any) =>
  record.id && !getFragment(record) ? { ...record, shouldRefetch: true } : record;

/** Whoever shows one of the slice's lists asks for it again. */
const markListsForRefetch = (state: RootState, slice: 'tasks' | 'milestones'): RootState => ({
  ...state,
  [slice]: { ...state[slice], fetchInfo: markUnfetched(state[slice].fetchInfo) },
});

/** The files of a project, and those of its folders, of which only the folders' records say where they belong. */
function markFilesForRefetch(state: RootState, projectId: Id): RootState {
  const folders = state.folders.items.filter((folder) => folder.project_id === projectId);
  const buckets = [['project', projectId], ...folders.map(({ id }) => ['folder', id])];
  return { ...state, files: changeBuckets(state.files, buckets, markUnfetched) };
}
