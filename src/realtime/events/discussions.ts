import { extractId } from '@/core/utils';
import { QUERY_KEY as NOTIFICATIONS } from '@/domain/notifications/record';
import type { Id, NotificationRecord } from '@/store/records';
import { updateFromEvent } from './cache_edits';
import type { Listeners } from './hub';

type People = readonly (Id | { id: Id })[] | undefined;

const includes = (people: People, userId?: Id | null) =>
  !!people?.some((person) => extractId(person) === userId);

/** For a chat that the user has no more: its news would go on being counted, and nobody could read it. */
const dropNotifications = updateFromEvent<NotificationRecord>(
  [NOTIFICATIONS],
  (items = [], { id, chat_id = id }) =>
    items.filter(({ association }) => association?.id !== chat_id && association?.chat_id !== chat_id),
);

export const discussionListeners: Listeners = {
  chat_created: (discussion, { currentUserId }) => {
    if (!includes(discussion.members, currentUserId)) return;
    return { type: 'DISCUSSION_ADD_SOCKET', payload: { discussion } };
  },
  thread_create: (discussion, { currentUserId }) => {
    if (!includes(discussion.invitees, currentUserId)) return;
    return { type: 'DISCUSSION_ADD_SOCKET', payload: { discussion } };
  },
  chat_edited: (discussion) => ({
    type: 'DISCUSSION_UPDATE_SOCKET',
    payload: { discussionId: discussion.id, discussion },
  }),
  chat_removed: (event, context) => {
    dropNotifications(event, context);
    return { type: 'DISCUSSION_REMOVE_SOCKET', payload: { discussionId: event.id } };
  },
  chat_muted: ({ chat_id, for: userId }) => ({
    type: 'DISCUSSION_MUTE_SOCKET',
    payload: { discussionId: chat_id, userId },
  }),
  chat_unmuted: ({ chat_id, for: userId }) => ({
    type: 'DISCUSSION_UNMUTE_SOCKET',
    payload: { discussionId: chat_id, userId },
  }),
  chat_kicked: (event, context) => {
    dropNotifications(event, context);
    return { type: 'DISCUSSION_KICK_SOCKET', payload: { discussionId: event.chat_id } };
  },
  chat_leave: (event, context) => {
    const { chat_id, member } = event;
    const self = member === context.currentUserId;
    if (self) dropNotifications(event, context);
    return { type: 'DISCUSSION_LEAVE_SOCKET', payload: { discussionId: chat_id, userId: member, self } };
  },
};
