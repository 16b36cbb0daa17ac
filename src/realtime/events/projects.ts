import { QUERY_KEY as NOTIFICATIONS } from '@/domain/notifications/record';
import type { NotificationRecord } from '@/store/records';
import { updateFromEvent } from './cache_edits';
import type { ListenerContext, Listeners, SocketEvent } from './hub';

const dropNotifications = updateFromEvent<NotificationRecord>([NOTIFICATIONS], (items = [], { project_id }) =>
  items.filter(({ project }) => project?.id !== project_id),
);

/** For a project that the user has no more. Its news would go on being counted, and lead nowhere. */
const lose = (type: string) => (event: SocketEvent, context: ListenerContext) => {
  dropNotifications(event, context);
  return { type, payload: { projectId: event.project_id } };
};
export const loseProject = lose('PROJECT_KICK_SOCKET');

export const projectListeners: Listeners = {
  project_added: (event, { delayedApplyStoreAction }) =>
    delayedApplyStoreAction({ type: 'PROJECT_ADD_SOCKET', payload: { project: event.data ?? event } }),
  project_edited: (project, { currentUserId, delayedApplyStoreAction }) => {
    const { id, members, owner } = project;
    const isOpenToUser = !members || owner === currentUserId || members.includes(currentUserId);
    if (!id || !isOpenToUser) return;
    delayedApplyStoreAction({ type: 'PROJECT_UPDATE_SOCKET', payload: { projectId: id, project } });
  },
  project_archived: ({ id }) => ({
    type: 'PROJECT_UPDATE_SOCKET',
    payload: { projectId: id, project: { archived: true } },
  }),
  project_unarchived: ({ id }) => ({
    type: 'PROJECT_UPDATE_SOCKET',
    payload: { projectId: id, project: { archived: false } },
  }),
  project_removed: lose('PROJECT_REMOVE_SOCKET'),
  project_kicked: loseProject,
  project_start: () => ({ type: 'PROJECT_START_SOCKET' }),
  project_module_added: (projectModule) => ({
    type: 'PROJECT_MODULE_ADD_SOCKET',
    payload: { projectId: projectModule.project_id, projectModule },
  }),
  project_module_updated: (moduleProps) => ({
    type: 'PROJECT_MODULE_UPDATE_SOCKET',
    payload: { moduleId: moduleProps.id, projectId: moduleProps.project_id, moduleProps },
  }),
  project_module_removed: ({ id }) => ({ type: 'PROJECT_MODULE_REMOVE_SOCKET', payload: { moduleId: id } }),
};
