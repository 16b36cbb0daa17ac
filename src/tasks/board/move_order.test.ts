import { getMovedTaskOrder } from './move_order';

function drop(orders: any[], from: number, to: number) {
  const tasks = orders.map((order, index) => ({ id: `t${index}`, order }));
  const column = { groupId: 'g1', groupType: 'task_group' } as const;
  const source = { ...column, id: `t${from}`, index: from, order: orders[from] };
  return getMovedTaskOrder(source, { ...column, index: to, order: orders[to] }, tasks);
}

it.each<[string, unknown[], number, number, number]>([
  ['the first to the end', [100, 200, 300], 0, 2, 350],
  ['the last to the top', [100, 200, 300], 2, 0, 50],
  ['the second to the top', [100, 200, 300], 1, 0, 50],
  ['the second to the end', [100, 200, 300], 1, 2, 350],
  ['the first by one place', [100, 200, 300], 0, 1, 250],
  ['the last by one place', [100, 200, 300], 2, 1, 150],
  ['back to its own place, where it stays second', [100, 200, 300], 1, 1, 150],
  ['back to the top, where it stays first', [100, 200, 300], 0, 0, 150],
  ['below a place of 0 in a mixed-up column', [10, 0, 40, 300], 3, 2, 24.95],
  ['below a first one at 0', [0, 40, 300], 2, 1, 20],
  ['a single one', [100], 0, 0, 150],
  ['without places', [undefined, undefined, undefined], 0, 2, 0],
  ['above a first one at 0', [0, 40], 1, 0, -50],
  ['above a first one below 0', [-50, 40], 1, 0, -100],
  ['between places that come as text', ['100', '200', '300'], 0, 1, 250],
  ['beside one that has no place yet', [100, 200, Infinity], 0, 1, 250],
  ['below a last one at 0', [-50, 0], 0, 1, 50],
])('%s', (_case, orders, from, to, expected) => expect(drop(orders, from, to)).toBe(expected));

it('reads the place in a milestone, and gives none among completed tasks', () => {
  const tasks = [
    { id: 'a', order: 1, order_milestone: 100 },
    { id: 'b', order: 2, order_milestone: 200 },
  ];
  const target = { groupType: 'milestone', index: 1, order: 200 } as const;
  expect(getMovedTaskOrder({ id: 'x', index: 5 }, { ...target, groupId: 'm1' }, tasks)).toBe(150);
  expect(
    getMovedTaskOrder({ id: 'x', index: 5 }, { ...target, groupId: 'completed' }, tasks),
  ).toBeUndefined();
});
