import { makeGetActiveFolderAllFiles, makeGetActiveUserFilesByType } from '@/domain/files/selectors';
import type { FileRecord, NotificationRecord } from '@/store/records';

const make = (id: string, day: number, fields: Partial<FileRecord> = {}): FileRecord => ({
  id,
  folder: 'd1',
  uploader: 'ann',
  created_at: `2024-05-0${day}T09:00:00.000Z`,
  ...fields,
});
const getIds = (files: readonly FileRecord[]) => files.map(({ id }) => id).join(' ');

it('lists files with news first, then the newest', () => {
  const files = [
    make('a', 1),
    make('b', 3),
    make('c', 2, { task: 't1' }),
    make('d', 4),
    { id: 'undated', folder: 'd1' },
  ];
  const news = (id: string, is_read = false) => ({ association: { id }, is_read }) as NotificationRecord;
  const getFiles = makeGetActiveFolderAllFiles();
  expect(getIds(getFiles(files, 'd1'))).toBe('d b c a undated');
  expect(getIds(getFiles(files, 'd1', [news('a'), news('b'), news('a'), news('d', true)]))).toBe(
    'a b d c undated',
  );
  expect(getFiles([...files, make('e', 5, { folder: 'd2' })], 'd1')).toBe(getFiles(files, 'd1'));
});

it("lists a user's files by what they are attached to", () => {
  const files = [make('a', 1, { task: 't1', message: 'm1' }), make('b', 2, { message: 'm1' }), make('c', 3)];
  const getFiles = makeGetActiveUserFilesByType();
  expect(getIds(getFiles(files, 'ann', 'message'))).toBe('b a');
  expect(getIds(getFiles(files, 'ann', 'task'))).toBe('a');
  expect(getIds(getFiles(files, 'ann', 'id'))).toBe('');
});
