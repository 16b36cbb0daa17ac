import { getNextOffset } from '@/domain/notifications';
import type { NotificationRecord } from '@/store/records';
import { narrow, type ReadFilter, type TabId } from './narrow';

it.each([
  ['goes on after the read ones', 30, { offset: 0, end: 100 }, 30],
  ['not at the start again, with only unread ones', 0, { offset: 0, end: 100 }, 100],
  ['leaves nothing out after all were marked as read', 300, { offset: 0, end: 100 }, 100],
  ['moves on from the page that is shown', 100, { offset: 100, end: 200 }, 200],
])('%s', (_case, readCount, reach, expected) => expect(getNextOffset(readCount, reach)).toBe(expected));

const LIST = ['task.assign', 'task.tag', 'task.comment', 'document.invite', 'document.tag'].flatMap(
  (kind) => {
    const [type, action] = kind.split('.');
    return [true, false].map((is_read) => ({ id: `${kind}${is_read ? '' : '!'}`, type, action, is_read }));
  },
) as unknown as NotificationRecord[];

it.each<[TabId, ReadFilter, string]>([
  ['mentioned', 'all', 'task.tag task.tag! document.tag document.tag!'],
  ['assigned', 'read', 'task.assign'],
  ['shared', 'unread', 'document.invite!'],
  ['all', 'unread', 'task.assign! task.tag! task.comment! document.invite! document.tag!'],
])('the tab "%s" with %s ones', (tab, readFilter, ids) =>
  expect(
    narrow(LIST, tab, readFilter)
      .map(({ id }) => id)
      .join(' '),
  ).toBe(ids),
);
