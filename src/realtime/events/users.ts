import { endSession } from '@/domain/session/leave';
import { createAlert } from '@/core/alerts';
import { fetchProjects } from '@/domain/projects/actions';
import { store } from '@/store';
import type { Id } from '@/store/records';
import type { Listeners } from './hub';
import { loseProject } from './projects';

const setOnline =
  (online: boolean): Listeners[string] =>
  ({ user_id }) => ({ type: 'USER_UPDATE_ONLINE_STATUS_SOCKET', payload: { userId: user_id, online } });

/** The projects that only the owner of the team sees without being in them. */
const getForeignProjects = (userId: Id): Id[] =>
  store
    .getState()
    .projects.items.filter(({ owner, members }) => members && owner !== userId && !members.includes(userId))
    .map(({ id }) => id);

export const userListeners: Listeners = {
  user_online: setOnline(true),
  user_offline: setOnline(false),
  user_updated: (user) => ({ type: 'USER_UPDATE_SOCKET', payload: { userId: user.id, user } }),
  member_updated: ({ id, available }) => {
    if (available !== undefined) {
      return { type: 'USER_UPDATE_SOCKET', payload: { userId: id, user: { available } } };
    }
  },
  role_changed: ({ member_id, new_role, role_id }, context) => {
    const { currentUserId, applyStoreAction } = context;
    // The owner of the team is in every project.
    if (member_id === currentUserId && new_role === 'owner') {
      for (const archived of [false, true]) {
        fetchProjects(archived).catch(() => {
          // The request client has reported it.
        });
      }
    }
    if (member_id === currentUserId && new_role !== 'owner') {
      for (const project_id of getForeignProjects(member_id)) {
        applyStoreAction(loseProject({ project_id }, context));
      }
    }
    return {
      type: 'USER_UPDATE_SOCKET',
      payload: { userId: member_id, user: { role: new_role, role_id } },
    };
  },
  invite_accept: (user) => ({ type: 'USER_INVITE_ACCEPT_SOCKET', payload: { userId: user.id, user } }),
  invite_cancel: ({ id, member_id, user_id }) => ({
    type: 'USER_INVITE_CANCEL_SOCKET',
    payload: { userId: id ?? member_id ?? user_id },
  }),
  member_label_added: ({ member_id, labels }) => ({
    type: 'USER_LABELS_ADD_SOCKET',
    payload: { userId: member_id, labels },
  }),
  member_label_removed: ({ member_id, labels }) => ({
    type: 'USER_LABELS_REMOVE_SOCKET',
    payload: { userId: member_id, labels },
  }),
  member_left: ({ member_id }) => ({ type: 'TEAM_USER_REMOVE_SOCKET', payload: { userId: member_id } }),
  member_removed: ({ member_id, project_id }, { currentUserId }) => {
    if (project_id) {
      return {
        type: 'PROJECT_USER_REMOVE_SOCKET',
        payload: { userId: member_id, projectId: project_id },
      };
    }
    if (member_id !== currentUserId) {
      return { type: 'TEAM_USER_REMOVE_SOCKET', payload: { userId: member_id } };
    }
    createAlert('default', 'You have been removed from the current team.');
    endSession();
  },
  notification_settings_change: ({ type, action, enabled, transport }) => ({
    type: 'USER_NOTIFICATION_UPDATE_SOCKET',
    payload: { type, action, enabled, transport },
  }),
};

export const subscribeListeners: Listeners = {
  user_subscribed: ({ association_id }) => ({ type: 'SUBSCRIBE_SOCKET', payload: { association_id } }),
  user_unsubscribed: ({ association_id }) => ({ type: 'UNSUBSCRIBE_SOCKET', payload: { association_id } }),
};
