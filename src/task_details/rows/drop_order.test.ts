import { getDropOrder } from './drop_order';

const rows = (...orders: number[]) => orders.map((order) => ({ order }));

it.each([
  ['on top', [], [100, 200], 50],
  ['at the end', [200, 300], [], 350],
  ['between two', [200], [300], 250],
  ['alone', [], [], 50],
  ['on top of a first row at 0', [], [0, 1], -50],
  ['on top of a first row below 0', [], [-50], -100],
  ['behind a row that has no place yet', [100, Infinity], [], 150],
  ['before a row that has no place yet', [100], [Infinity], 150],
])('%s', (_case, before, after, order) => expect(getDropOrder(rows(...before), rows(...after))).toBe(order));
