import { findWaiting } from './dependencies';

it('finds the tasks that wait for one, also through others, and comes out of a ring', () => {
  const tasks = [
    { id: 'first' },
    { id: 'second', dependency: 'first' },
    { id: 'third', dependency: 'second' },
    { id: 'other', dependency: 'third party' },
    { id: 'ring', dependency: 'ring2' },
    { id: 'ring2', dependency: 'ring' },
  ];
  expect([...findWaiting(tasks, 'first')]).toEqual(['second', 'third']);
  expect([...findWaiting(tasks, 'third')]).toEqual([]);
});
