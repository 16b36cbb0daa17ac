import { cleanObject } from '@/core/utils';

import { createTask, updateTask } from './tasks';

const DATE = '2024-05-02T09:00:00.000Z';

it.each([
  ['a completion', { completed: true }, 'post tasks/t1/complete', { completed: true }],
  [
    'a completion into a list',
    { completed: true, task_group: 'g1' },
    'put tasks/t1',
    { completed: true, task_group_id: 'g1' },
  ],
  ['bringing back an archived task', { archived: false }, 'post tasks/t1/archive', { archived: false }],
  [
    'completing and archiving',
    { completed: true, archived: true },
    'put tasks/t1',
    { completed: true, archived: true },
  ],
  [
    'a milestone, whatever else has changed',
    { milestone: null, due_date: DATE },
    'put tasks/t1/milestone',
    { milestone_id: null },
  ],
  ['a cleared date', { due_date: null }, 'put tasks/t1', { due_date: null }],
  ['a place at the end', { order: Infinity, name: 'x' }, 'put tasks/t1', { name: 'x' }],
])('sends %s on its own way', (_case, props, route, body) => {
  const { method, url, data } = updateTask.request('t1', props);
  expect(`${method} ${url}`).toBe(route);
  expect(cleanObject(data as object)).toEqual(body);
});

it('creates a task from what a form has filled in', () => {
  const { data } = createTask.request({
    name: 'x',
    assignees: [],
    due_date: null,
    start_date: DATE,
    story_points: '2.5',
    order: Infinity,
    goals: ['a', 'b'],
  });
  expect(cleanObject(data as object)).toEqual({
    name: 'x',
    start_date: DATE,
    story_points: 2.5,
    goal_id: 'a',
  });
});
