import { pickItems, type ChatItem } from './hooks';

const toItems = (ids: string[]): ChatItem[] => ids.map((id) => ({ id, members: [] }));
const ALL = toItems(['self', 'c1', 'c2', 'c3', 'c4', 'c5']);

it.each<[string, string[], number, string]>([
  ['the first ones', [], 3, 'self c1 c2'],
  ['unread ones from further down, in the order of the list', ['c5', 'c3'], 4, 'self c1 c3 c5'],
  ['all that must show, and one more', ['c1', 'c2', 'c4'], 2, 'self c1 c2 c4'],
  ['all of them without a limit', ['c1'], Infinity, 'self c1 c2 c3 c4 c5'],
])('lists %s', (_case, kept, maxCount, ids) => {
  const shown = pickItems(ALL, ({ id }) => kept.includes(id), maxCount, true);
  expect(shown.map(({ id }) => id).join(' ')).toBe(ids);
});
