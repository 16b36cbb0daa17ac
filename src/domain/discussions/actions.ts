import { navigateToPath } from '@/domain/path_navigator';
import { dispatchPromise, fetchResources, store } from '@/store';
import { getDirectChatByMembers } from '@/domain/accessors';
import { getCurrentUserId } from '@/store/accessors';
import type { DiscussionRecord, Id } from '@/store/records';
import { makeGetSelfDiscussion } from './selectors';

const findSelfDiscussion = makeGetSelfDiscussion();

// The store shows each change at once; the promises settle when the service has answered.

/** Without a project: the team's own chats. */
export const fetchDiscussions = (projectId?: Id | null, fetchAll?: boolean): Promise<any> =>
  fetchResources('DISCUSSIONS_FETCH_REQUESTED', { projectId: projectId ?? undefined }, fetchAll);

export const fetchDiscussion = (discussionId: Id): Promise<DiscussionRecord> =>
  dispatchPromise({ type: 'DISCUSSION_FETCH_REQUESTED', payload: { discussionId } });

interface NewDiscussion extends Omit<Partial<DiscussionRecord>, 'id' | 'members' | 'created_at'> {
  invitees: Id[];
}

const makeMember = (id: Id | null, isUser: boolean) => ({
  id,
  is_owner: isUser,
  is_muted: false,
  joined: isUser,
});

/**
 * Two people have one direct chat, and everybody one with themselves: when it exists already, its id is the answer.
 */
export async function createDiscussion(props: NewDiscussion): Promise<Pick<DiscussionRecord, 'id'>> {
  const userId = getCurrentUserId();
  const { type = 'direct' } = props;
  const others = props.invitees.filter((id) => id !== userId);
  const isSelf = type === 'direct' && !others.length && props.invitees.length > 0;
  const existing = isSelf
    ? findSelfDiscussion(store.getState().discussions.items)
    : type === 'direct' && userId && others[0] && getDirectChatByMembers([userId, others[0]]);
  if (existing && existing.id) return { id: existing.id };

  return dispatchPromise({
    type: 'DISCUSSION_CREATE_REQUESTED',
    payload: {
      discussion: {
        ...props,
        id: null,
        type,
        is_self: isSelf,
        created_at: new Date().toISOString(),
        members: [makeMember(userId, true), ...others.map((id) => makeMember(id, false))],
      },
    },
  });
}

export const muteDiscussion = (discussionId: Id): Promise<any> =>
  dispatchPromise({
    type: 'DISCUSSION_MUTE_REQUESTED',
    payload: { discussionId, userId: getCurrentUserId() },
  });

export const unmuteDiscussion = (discussionId: Id): Promise<any> =>
  dispatchPromise({
    type: 'DISCUSSION_UNMUTE_REQUESTED',
    payload: { discussionId, userId: getCurrentUserId() },
  });

export const leaveDiscussion = (discussionId: Id): Promise<any> =>
  dispatchPromise({ type: 'DISCUSSION_LEAVE_REQUESTED', payload: { discussionId } });

export const removeDiscussion = (discussionId: Id, force?: boolean): Promise<any> =>
  dispatchPromise({ type: 'DISCUSSION_REMOVE_REQUESTED', payload: { discussionId, force } });

/** Finds or makes the direct chat with the person, opens it unless told otherwise, and gives its id. */
export async function startConversation(userId: Id | null | undefined, navigate = true) {
  if (!userId) return undefined;
  const { id } = await createDiscussion({ invitees: [userId] });
  if (navigate) navigateToPath(`chats/${id}`);
  return id;
}
