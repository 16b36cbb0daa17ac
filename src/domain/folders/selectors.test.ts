import { makeGetFolders } from '@/domain/folders/selectors';
import type { FolderRecord } from '@/store/records';

it('lists the folders inside another one by name, without regard to case', () => {
  const make = (id: string, fields: Partial<FolderRecord> = {}): FolderRecord => ({
    id,
    name: id,
    project_id: 'p1',
    parent_folder: 'root',
    ...fields,
  });
  const folders = [
    make('b'),
    make('C'),
    make('a'),
    make('top', { parent_folder: null }),
    make('other', { project_id: 'p2' }),
    make('removed', { removed: true }),
  ];
  const getIds = (parentId?: string) => makeGetFolders()(folders, 'p1', parentId).map(({ id }) => id);
  expect(getIds('root')).toEqual(['a', 'b', 'C']);
  expect(getIds()).toEqual(['top']);
});
