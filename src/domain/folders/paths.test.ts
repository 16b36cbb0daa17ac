import { getCurrentFolder, getFolderStack, getUpdatedPath } from '@/domain/folders/paths';

it.each([
  ['root.a.b', 'r1', ['r1', 'a', 'b'], 'b'],
  ['root', 'r1', ['r1'], 'r1'],
  ['root', undefined, [], 'root'],
  [['root', 'a'], undefined, ['a'], 'a'],
  [[], 'r1', [], undefined],
  [undefined, 'r1', undefined, null],
])('reads the path %j with the root folder %s', (path, rootId, stack, current) => {
  expect(getFolderStack(path, rootId)).toEqual(stack);
  expect(getCurrentFolder(path, rootId)).toBe(current);
});

it('goes back to a folder of the path, or into a new one', () => {
  expect(getUpdatedPath(['root', 'a', 'b'], 'a')).toEqual(['root', 'a']);
  expect(getUpdatedPath(['root', 'a', 'b'], 'c')).toEqual(['root', 'a', 'b', 'c']);
});
