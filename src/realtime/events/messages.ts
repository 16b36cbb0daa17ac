import type { Listeners } from './hub';

export const messageListeners: Listeners = {
  message_added: (message, { currentUserId, largeDelayedApplyStoreAction }) => {
    const action = { type: 'MESSAGE_ADD_SOCKET', payload: { message } };
    if (message.author !== currentUserId) return action;
    largeDelayedApplyStoreAction(action, ({ messages }) =>
      messages.items.some(({ id }) => id === message.id),
    );
  },
  new_system_message: (message) => ({ type: 'MESSAGE_ADD_SOCKET', payload: { message } }),
  message_edited: (message) => ({
    type: 'MESSAGE_UPDATE_SOCKET',
    payload: { messageId: message.id, message },
  }),
  message_removed: ({ id, task_id, document, file, subtype }) => ({
    type: 'MESSAGE_REMOVE_SOCKET',
    payload: { messageId: id, message: { task: task_id, document, file, subtype } },
  }),
  messages_seen: ({ ids, member_id }) => ({
    type: 'MESSAGES_SEE_SOCKET',
    payload: { messageIds: ids, userId: member_id },
  }),
};
