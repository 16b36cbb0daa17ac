import { extractId } from '@/core/utils';
import type { Id } from '@/store/records';
import type { Listeners } from './hub';

type People = readonly (Id | { id: Id })[] | undefined;

const includes = (people: People, userId?: Id | null) =>
  !!people?.some((person) => extractId(person) === userId);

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
  chat_removed: ({ id }) => ({ type: 'DISCUSSION_REMOVE_SOCKET', payload: { discussionId: id } }),
  chat_muted: ({ chat_id, for: userId }) => ({
    type: 'DISCUSSION_MUTE_SOCKET',
    payload: { discussionId: chat_id, userId },
  }),
  chat_unmuted: ({ chat_id, for: userId }) => ({
    type: 'DISCUSSION_UNMUTE_SOCKET',
    payload: { discussionId: chat_id, userId },
  }),
  chat_kicked: ({ chat_id }) => ({ type: 'DISCUSSION_KICK_SOCKET', payload: { discussionId: chat_id } }),
  chat_leave: ({ chat_id, member }, { currentUserId }) => ({
    type: 'DISCUSSION_LEAVE_SOCKET',
    payload: { discussionId: chat_id, userId: member, self: member === currentUserId },
  }),
};
