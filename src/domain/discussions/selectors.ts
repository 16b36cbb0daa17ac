import { weakMapMemoize } from 'reselect';
import { makeFindRecord, makeListSelector } from '@/domain/list_selector';
import { compareTexts, type TimeValue, toTime } from '@/domain/sorting';
import type { DiscussionRecord, Id, MessageRecord, NotificationRecord, UserRecord } from '@/store/records';

// Chats. The service and the store call them discussions.

type Discussions = readonly DiscussionRecord[];
type Messages = readonly MessageRecord[];
type Notifications = readonly NotificationRecord[] | null | undefined;

const findDiscussion = makeFindRecord<DiscussionRecord>((discussion, id) => discussion.id === id);
/** The chat with that id, whatever its state. */
export const makeGetDiscussion = () => findDiscussion;

const getSelfDiscussion = (discussions: Discussions) => discussions.find(({ is_self }) => is_self);
/** The user's notes to themself. */
export const makeGetSelfDiscussion = () => getSelfDiscussion;

const getOfProject = makeListSelector(
  (projectId: Id | null | undefined) => (discussion: DiscussionRecord) =>
    projectId && discussion.project === projectId && !discussion.archived,
  { compare: (a, b) => compareTexts(a.name ?? '', b.name ?? '') },
);
/** The project's chats by name. */
export const makeGetProjectDiscussions = () => getOfProject;

const getOfTeam = makeListSelector(
  () => (discussion: DiscussionRecord) =>
    !discussion.error && !discussion.removed && !discussion.project && !discussion.is_self,
);
/** The direct and group chats that belong to no project. */
export const makeGetTeamDiscussions = () => getOfTeam;

// The newest activity first

type NewestTimes = Map<Id, number>;

function noteTime(newest: NewestTimes, chatId: Id | undefined, time: TimeValue) {
  if (chatId) newest.set(chatId, Math.max(newest.get(chatId) ?? 0, toTime(time, 0)));
}

/** What the service writes itself is no activity, but for meetings. */
const isActivity = ({ subtype }: MessageRecord) =>
  !subtype || subtype === 'meetingStart' || subtype === 'meetingEnd';

const getMessageTimes = weakMapMemoize((messages: Messages): NewestTimes => {
  // Compared as texts: to read the dates of thousands of messages takes longer than a frame, and each new one asks.
  const newest = new Map<Id, string>();
  for (const message of messages) {
    const { chat, created_at = '' } = message;
    if (chat && created_at > (newest.get(chat) ?? '') && isActivity(message)) newest.set(chat, created_at);
  }
  return new Map([...newest].map(([chat, created_at]) => [chat, toTime(created_at, 0)]));
});

const getNotificationTimes = weakMapMemoize((notifications: Notifications): NewestTimes => {
  const newest: NewestTimes = new Map();
  for (const { association, created_at } of notifications ?? []) {
    noteTime(newest, association?.id, created_at);
    noteTime(newest, association?.chat_id, created_at);
  }
  return newest;
});

const isSameList = (one: Discussions, other: Discussions) =>
  one.length === other.length && one.every((discussion, index) => discussion === other[index]);

/** Messages and notifications lift a chat before the service tells the chat's own new time. */
const sortByActivity = weakMapMemoize(
  (discussions: Discussions, messages: Messages, notifications: Notifications): Discussions => {
    const times = new Map(
      discussions.map(({ id, last_message_at, created_at }) => [
        id,
        Math.max(
          toTime(last_message_at ?? created_at, 0),
          getMessageTimes(messages).get(id) ?? 0,
          getNotificationTimes(notifications).get(id) ?? 0,
        ),
      ]),
    );
    return [...discussions].sort((a, b) => times.get(b.id)! - times.get(a.id)!);
  },
  { resultEqualityCheck: isSameList }, // most messages leave the order as it is
);

const getSortedOfTeam = (discussions: Discussions, messages: Messages, notifications?: Notifications) =>
  sortByActivity(getOfTeam(discussions), messages, notifications);
export const makeGetSortedTeamDiscussions = () => getSortedOfTeam;

const getRemovedIds = weakMapMemoize(
  (users: readonly UserRecord[]) => new Set(users.filter(({ removed }) => removed).map(({ id }) => id)),
);

const dropThoseWithRemoved = weakMapMemoize(
  (discussions: Discussions, users: readonly UserRecord[]): Discussions =>
    discussions.filter(
      ({ type, members }) => type !== 'direct' || !members?.some(({ id }) => getRemovedIds(users).has(id)),
    ),
  { resultEqualityCheck: isSameList },
);
/** Without the direct chats with people who have left the team. */
export const makeGetSortedTeamDiscussionsWithoutRemoved =
  () =>
  (
    discussions: Discussions,
    messages: Messages,
    users: readonly UserRecord[],
    notifications?: Notifications,
  ) =>
    dropThoseWithRemoved(getSortedOfTeam(discussions, messages, notifications), users);

// The chat of exactly these people, the user among them

const toKey = (ids: readonly Id[]) => [...new Set(ids)].sort().join();

const makeGetByMembers = (isWanted: (discussion: DiscussionRecord) => boolean) => {
  const getByMembers = (discussions: Discussions, memberIds: readonly Id[]) => {
    const wanted = toKey(memberIds);
    return discussions.find(
      (discussion) =>
        isWanted(discussion) && toKey((discussion.members ?? []).map(({ id }) => id)) === wanted,
    );
  };
  return () => getByMembers;
};

export const makeGetDiscussionByMembers = makeGetByMembers(() => true);
export const makeGetDirectChatByMembers = makeGetByMembers(({ type }) => type === 'direct');
