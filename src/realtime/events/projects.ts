import type { Listeners } from './hub';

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
  project_removed: ({ project_id }) => ({
    type: 'PROJECT_REMOVE_SOCKET',
    payload: { projectId: project_id },
  }),
  project_kicked: ({ project_id }) => ({ type: 'PROJECT_KICK_SOCKET', payload: { projectId: project_id } }),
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
