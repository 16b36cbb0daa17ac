import { type Choice, sortByRecords, toggle, toggleAssignee } from './choices';

it.each<[Choice, string | null, Choice]>([
  [null, 'a', ['a']],
  ['a', 'b', ['a', 'b']], // an older view holds a single id
  [['a', 'b'], 'a', ['b']],
  [['a'], 'a', null],
  [['a'], null, null],
  [['a'], 'unassigned', 'unassigned'],
  ['unassigned', 'a', ['a']],
])('%j and a tap on %j: %j', (value, id, expected) => {
  expect(toggleAssignee(value, id)).toEqual(expected);
  if (value !== 'unassigned' && id !== 'unassigned') expect(toggle(value, id)).toEqual(expected);
});

it('puts lists without a record first', () => {
  const records = [{ id: 'a' }, { id: 'b' }];
  expect(sortByRecords(new Set(['b', 'x', 'a']), records)).toEqual(['x', 'a', 'b']);
});
