/*
 * Keeps the chats of the team and of its projects, each with its members. Fetch states are held
 * apart for the team and for each project, by the `projectId` of the payload. Changes to a member
 * pass through `changeRecord` twice, once to find the chat and once to find the person in it. The
 * user's own leaving removes the chat, while somebody else's only shortens the list of members.
 */
import type { DiscussionMember, DiscussionRecord, Id } from '@/store/records';
import {
  addition,
  createSlice,
  creation,
  isGone,
  listFetch,
  on,
  onItems,
  type Reaction,
  removal,
  singleFetch,
  update,
} from '@/store/entity_slice';
import { addMissing, changeRecord, changeRecords, dropRecords, withFields } from '@/store/record_list';
import type { EntitySlice, FetchState, OwnerFetchStates } from '@/store/shapes';

/** `team`: the chats that belong to no project. */
export type DiscussionsState = EntitySlice<DiscussionRecord, { team: FetchState; project: OwnerFetchStates }>;

const initialState: DiscussionsState = {
  items: [],
  fetchInfo: { team: { loading: false, fetched: false }, project: {} },
};

/**
 * A chat whose members aren't known stays as it is, so that a missing list isn't mistaken for an
 * empty one.
 */
const changeMembers = (
  discussion: DiscussionRecord,
  change: (members: DiscussionMember[]) => DiscussionMember[],
) => (discussion.members ? withFields(discussion, { members: change(discussion.members) }) : discussion);

const mute = (is_muted: boolean): Reaction =>
  onItems<DiscussionRecord>((items, { discussionId, userId }) =>
    changeRecord(items, discussionId, (discussion) =>
      changeMembers(discussion, (members) =>
        changeRecord(members, userId, (member) => withFields(member, { is_muted })),
      ),
    ),
  );

/**
 * Every invited person starts like this, but those who are members already keep their own record,
 * with its `is_muted` and `joined`.
 */
const invite = (id: Id): DiscussionMember => ({ id, is_owner: false, is_muted: false, joined: false });

/**
 * The reaction to project invitations checks `projectId` first: if it were undefined, it would
 * equal the project of any chat that has none.
 */
export const discussions = createSlice(initialState, {
  ...listFetch('DISCUSSIONS_FETCH', 'discussions', {
    buckets: ({ projectId }) => [projectId ? ['project', projectId] : ['team']],
    startsAnew: () => true,
    // A chat's project may be null or absent, and both have to match a fetch without `projectId`:
    // null becomes undefined, which equals the missing id. A chat of "p1" matches only a fetch for
    // "p1".
    lists: ({ project }, { projectId }) => (project ?? undefined) === projectId,
  }),
  // A chat that isn't there for the user differs from one that just could not be fetched.
  ...singleFetch('DISCUSSION_FETCH', 'discussion', (failure) => ({ error: true, removed: isGone(failure) })),

  ...creation('DISCUSSION_CREATE', 'discussion', addMissing),
  DISCUSSION_ADD_SOCKET: addition('discussion', addMissing),
  DISCUSSION_UPDATE_SOCKET: update('discussion', { addsUnknown: true }),
  ...on(
    [
      'DISCUSSION_LEAVE_REQUESTED',
      'DISCUSSION_REMOVE_SUCCEEDED',
      'DISCUSSION_REMOVE_SOCKET',
      'DISCUSSION_KICK_SOCKET',
    ],
    removal('discussion'),
  ),

  ...on(['DISCUSSION_MUTE_REQUESTED', 'DISCUSSION_MUTE_SOCKET'], mute(true)),
  ...on(['DISCUSSION_UNMUTE_REQUESTED', 'DISCUSSION_UNMUTE_SOCKET'], mute(false)),
  PROJECT_INVITE_USERS_SUCCEEDED: onItems<DiscussionRecord>((items, { projectId, users = [] }) =>
    changeRecords(items, (discussion) =>
      projectId && discussion.project === projectId
        ? withFields(discussion, {
            members: users.map(invite).reduce(addMissing<DiscussionMember>, discussion.members ?? []),
          })
        : discussion,
    ),
  ),
  DISCUSSION_LEAVE_SOCKET: onItems<DiscussionRecord>((items, { discussionId, userId }) =>
    changeRecord(items, discussionId, (discussion) =>
      changeMembers(discussion, (members) => dropRecords(members, ({ id }) => id === userId)),
    ),
  ),
});
