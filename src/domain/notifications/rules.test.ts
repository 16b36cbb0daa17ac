import {
  filterNotifications,
  generateFilters,
  getLastUserActivity,
  getUnreadProjectsFlagNotifications,
  getUnreadTasksNotifications,
  type ActivityKey,
} from '@/domain/notifications/rules';
import type { NotificationRecord } from '@/store/records';

type Fields = Partial<Omit<NotificationRecord, 'association'>> & { association?: object };

const make = (key: ActivityKey, fields: Fields = {}) => {
  const [type, action] = key.split('.');
  return {
    type,
    action,
    is_read: false,
    project: { id: 'p1' },
    association: { id: 'a1' },
    ...fields,
  } as NotificationRecord;
};

it.each<[string, NotificationRecord, boolean]>([
  ['an assignment', make('task.assign'), true],
  ['a comment on a doc', make('document.comment'), true],
  ['a read one', make('task.assign', { is_read: true }), false],
  ['a completed task', make('task.complete'), false],
  ['news of the team', make('team.join'), false],
  ['one outside of projects', make('document.comment', { project: undefined }), false],
])('%s: flags its project or not', (_case, notification, flags) => {
  expect(getUnreadProjectsFlagNotifications([notification])).toHaveLength(flags ? 1 : 0);
  expect(getUnreadProjectsFlagNotifications([notification], ['p1'])).toHaveLength(flags ? 1 : 0);
  expect(getUnreadProjectsFlagNotifications([notification], [])).toEqual([]);
});

it('flags a task by what happens to it and in its subtasks', () => {
  const own = make('task.assign', { association: { id: 't1' } });
  const done = make('task.complete', { association: { id: 't1' } });
  const comment = make('subtask.comment', { association: { id: 't2', task_id: 't1' } });
  const other = make('task.assign', { association: { id: 't12' } });
  const withoutAssociation = make('system.alert', { association: undefined });
  const all = [own, done, comment, other, withoutAssociation];
  expect(getUnreadTasksNotifications(all, 't1')).toEqual([own, comment]);
  expect(getUnreadTasksNotifications(all, ['t1', 't12'], true, true)).toEqual([own, done, other]);
});

it('gives the service the actions of each type', () => {
  const filters = generateFilters(['task.assign', 'team.join', 'task.tag']);
  expect(Object.entries(filters)).toEqual([
    ['task', ['assign', 'tag']],
    ['team', ['join']],
  ]);
});

it('goes by the first criterion alone', () => {
  const task = make('task.assign');
  const file = make('file.tag', { association: { id: 'a2' } });
  expect(filterNotifications([task, file], { associationId: 'a1', type: 'file' })).toEqual([task]);
  expect(filterNotifications([task, file], { type: 'file', tasksIds: ['a1'] })).toEqual([file]);
  expect(filterNotifications([task, file], {})).toEqual([]);
});

it('finds what a person has done last', () => {
  const at = (created_at: string, key: ActivityKey = 'task.move', id = 'u1') =>
    make(key, { created_at, triggered_by: { id } as NotificationRecord['triggered_by'] });
  const newest = at('2024-05-03T10:00:00.000Z');
  const all = [
    at('2024-05-02T10:00:00.000Z'),
    newest,
    at('2024-05-04T10:00:00.000Z', 'task.overdue'),
    at('2024-05-05T10:00:00.000Z', 'task.move', 'u2'),
  ];
  expect(getLastUserActivity(all, 'u1')).toBe(newest);
  expect(getLastUserActivity(all, 'u3')).toBeUndefined();
});
