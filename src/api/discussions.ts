import { getCurrentUserId } from '@/store/accessors';
import type { DiscussionMember, DiscussionRecord, Id } from '@/store/records';

import { del, get, post, put, restCall } from './requests/call';
import { createFamily, family, fromRequest, listFamily, recordFamily } from './requests/families';
import type { Page } from './requests/fields';

interface DiscussionsQuery extends Page {
  /** missing: the team's own chats */
  projectId?: Id;
}

interface NewDiscussion extends Omit<Partial<DiscussionRecord>, 'members'> {
  message_id?: Id;
  members?: (DiscussionMember | Id)[];
}

const idOf = (member: { id: Id } | Id) => (typeof member === 'string' ? member : member.id);

export const fetchDiscussions = restCall(({ projectId, offset, limit }: DiscussionsQuery) =>
  get('chats', { project_id: projectId, offset, limit }, { quiet: true }),
);

/** The sender is always a member and isn't named. */
export const createDiscussion = restCall((discussion: NewDiscussion) => {
  const members = new Set((discussion.members ?? []).map(idOf));
  members.delete(getCurrentUserId() ?? '');
  return post<DiscussionRecord>('chats', {
    type: discussion.type,
    project_id: discussion.project,
    message_id: discussion.message_id,
    name: discussion.name,
    description: discussion.description,
    member_ids: [...members].join(','),
  });
});

export const fetchDiscussion = restCall((id: Id) =>
  get<DiscussionRecord>(`chats/${id}`, undefined, { requires: 'id', quiet: true }),
);

export const updateDiscussion = restCall((id: Id, { name, description }: Partial<DiscussionRecord>) =>
  put(`chats/${id}`, { name, description }),
);

export const removeDiscussion = restCall((id: Id, force?: boolean) =>
  del(`chats/${id}`, undefined, { params: { force }, quiet: true }),
);

export const muteDiscussion = restCall((id: Id) => post(`chats/${id}/mute`));

export const unmuteDiscussion = restCall((id: Id) => post(`chats/${id}/unmute`));

export const leaveDiscussion = restCall((id: Id) => post(`chats/${id}/leave`));

export const addDiscussionMembers = restCall((id: Id, members: { id: Id }[]) =>
  put(`chats/${id}/members`, { members: members.map(idOf) }),
);

export const removeDiscussionMembers = restCall((id: Id, members: Id[]) =>
  del(`chats/${id}/members`, { members }),
);

export const pinMessage = restCall((id: Id, messageId: Id | null) =>
  post(`chats/${id}/pin`, { message_id: messageId }),
);

export const discussionsWorkers = [
  listFamily('DISCUSSIONS_FETCH', fetchDiscussions, 'discussions'),
  createFamily('DISCUSSION_CREATE', createDiscussion, ['discussion'], ({ id }) => ({ discussionId: id })),
  recordFamily('DISCUSSION_FETCH', fetchDiscussion, 'discussionId', 'discussion'),
  family('DISCUSSION_UPDATE', updateDiscussion, ['discussionId', 'discussionProps'], 'discussion'),
  family('DISCUSSION_REMOVE', removeDiscussion, ['discussionId', 'force'], fromRequest('discussionId')),
  family('DISCUSSION_MUTE', muteDiscussion, ['discussionId'], fromRequest('discussionId')),
  family('DISCUSSION_UNMUTE', unmuteDiscussion, ['discussionId'], fromRequest('discussionId')),
  family('DISCUSSION_LEAVE', leaveDiscussion, ['discussionId'], fromRequest('discussionId')),
  family('DISCUSSION_ADD_MEMBERS', addDiscussionMembers, ['discussionId', 'members'], 'discussion'),
  family('DISCUSSION_REMOVE_MEMBERS', removeDiscussionMembers, ['discussionId', 'members'], 'discussion'),
  family('DISCUSSION_PIN_MESSAGE', pinMessage, ['discussionId', 'messageId'], 'discussion'),
];
