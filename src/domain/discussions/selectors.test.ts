import {
  makeGetSortedTeamDiscussions,
  makeGetSortedTeamDiscussionsWithoutRemoved,
} from '@/domain/discussions/selectors';
import type { DiscussionRecord, MessageRecord, NotificationRecord } from '@/store/records';

const withMembers = (...ids: string[]) =>
  ids.map((id) => ({ id, is_owner: false, is_muted: false, joined: true }));
const at = (day: number) => `2024-05-0${day}T09:00:00.000Z`;
const chats: DiscussionRecord[] = [
  { id: 'c1', type: 'direct', members: withMembers('me', 'ann'), last_message_at: at(2) },
  { id: 'c2', type: 'group', members: withMembers('me', 'ben'), created_at: at(3) },
  { id: 'c3', type: 'group', last_message_at: at(1) },
  { id: 'project', project: 'p1', last_message_at: at(9) },
  { id: 'notes', is_self: true, last_message_at: at(9) },
  { id: 'failed', error: true },
];
const say = (chat: string, day: number, subtype?: MessageRecord['subtype']): MessageRecord => ({
  id: `${chat}${day}`,
  chat,
  created_at: at(day),
  subtype,
});
const getIds = (list: readonly DiscussionRecord[]) => list.map(({ id }) => id).join(' ');
const getSorted = makeGetSortedTeamDiscussions();

it('sorts the chats of the team by their latest activity', () => {
  expect(getIds(getSorted(chats, []))).toBe('c2 c1 c3');
  expect(getIds(getSorted(chats, [say('c1', 4), say('c3', 5, 'due_date')]))).toBe('c1 c2 c3');
  expect(getIds(getSorted(chats, [say('c1', 4), say('c3', 5, 'meetingEnd')]))).toBe('c3 c1 c2');
  const mention = { association: { id: 'm1', chat_id: 'c3' }, created_at: at(6) } as NotificationRecord;
  expect(getIds(getSorted(chats, [say('c1', 4)], [mention]))).toBe('c3 c1 c2');
});

it('gives the same list when a message leaves the order as it is', () => {
  expect(getSorted(chats, [say('c2', 5)])).toBe(getSorted(chats, [say('c2', 6)]));
});

it('leaves out direct chats with people who are gone', () => {
  const users = [
    { id: 'ann', removed: true },
    { id: 'ben', removed: true },
  ];
  expect(getIds(makeGetSortedTeamDiscussionsWithoutRemoved()(chats, [], users))).toBe('c2 c3');
});
