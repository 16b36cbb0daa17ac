import { getFetchKey, getTypeKey, isSameTimeRange, isSameUser } from '@/domain/messages/association';
import type { MessageRecord } from '@/store/records';

const make = (fields: Partial<MessageRecord>): MessageRecord => ({ id: 'm', author: 'ann', ...fields });

it('takes any unknown place for a chat', () => {
  expect([getTypeKey('project'), getFetchKey(undefined), getTypeKey('doc')]).toEqual([
    'chat',
    'chat_id',
    'entity_key',
  ]);
});

it.each<[string, Partial<MessageRecord>, Partial<MessageRecord> | undefined, boolean]>([
  ['two of one author', {}, {}, true],
  ['two authors', {}, { author: 'ben' }, false],
  ['no neighbour', {}, undefined, false],
  ['one bot with two authors', { bot_name: 'b' }, { bot_name: 'b', author: 'ben' }, true],
  ['a bot and its author', { bot_name: 'b' }, {}, false],
  ['two notes of the service', { subtype: 'due_date' }, { subtype: 'meetingEnd' }, true],
  ['a note and a message', { subtype: 'due_date' }, {}, false],
])('tells one sender: %s', (_case, message, other, isSame) =>
  expect(isSameUser(make(message), other && make(other))).toBe(isSame),
);

it.each([
  ['2024-05-02T09:01:59.900Z', true],
  ['2024-05-02T08:58:00.100Z', true],
  ['2024-05-02T09:02:00.000Z', false],
  ['soon', false],
  [undefined, false],
])('tells what was said at about 9:00: %s', (created_at, isSame) =>
  expect(isSameTimeRange(make({ created_at: '2024-05-02T09:00:00.000Z' }), make({ created_at }))).toBe(
    isSame,
  ),
);
