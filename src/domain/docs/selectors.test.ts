import { getDocLastUpdate } from '@/domain/docs/members';
import {
  makeGetActiveFolderDocs,
  makeGetActiveProjectDocs,
  makeGetArchivedFolderDocs,
  makeGetDocPages,
  makeGetProjectDocs,
} from '@/domain/docs/selectors';
import type { DocMember, DocRecord, NotificationRecord } from '@/store/records';

const member = (id: string, fields: Partial<DocMember> = {}): DocMember => ({
  id,
  permission: 'view',
  ...fields,
});
const getIds = (docs: readonly DocRecord[]) => docs.map(({ id }) => id).join(' ');
const news = (id: string) => ({ association: { id }, is_read: false }) as NotificationRecord;

it('names who changed a doc last', () => {
  const members = [member('ann', { last_edited: 20 }), member('ben', { last_edited: 20 }), member('cleo')];
  expect(getDocLastUpdate(members, 'me', 10)).toEqual({ userId: 'ann', date: 20 });
  expect(getDocLastUpdate(members, 'me', 20)).toEqual({ userId: 'me', date: 20 });
  expect(getDocLastUpdate(undefined, 'me')).toEqual({ userId: 'me', date: 0 });
});

it("lists a project's docs by when the user has seen them, or by their last change", () => {
  const docs: DocRecord[] = [
    { id: 'changed', project: 'p1', members: [member('ann', { last_edited: 50 })] },
    {
      id: 'seen',
      project: 'p1',
      members: [member('me', { last_seen: 90 }), member('ann', { last_edited: 10 })],
    },
    { id: 'archived', project: 'p1', archived: true, members: [member('me', { last_seen: 70 })] },
    { id: 'page', project: 'p1', parent_doc_id: 'seen' },
    { id: 'other', project: 'p2' },
  ];
  const getDocs = makeGetProjectDocs();
  expect(getIds(getDocs(docs, 'p1', null, 'me'))).toBe('seen archived changed');
  expect(getIds(getDocs(docs, 'p1', [news('changed')], 'me'))).toBe('changed seen archived');
  expect(getIds(makeGetActiveProjectDocs()(docs, 'p1', null, 'ben'))).toBe('changed seen');
});

it("keeps a folder's archived docs apart", () => {
  const docs: DocRecord[] = [
    { id: 'old', folder: 'd1', created_at: '2024-05-01T09:00:00.000Z' },
    { id: 'new', folder: 'd1', created_at: '2024-05-02T09:00:00.000Z' },
    { id: 'archived', folder: 'd1', archived: true },
  ];
  expect(getIds(makeGetActiveFolderDocs()(docs, 'd1'))).toBe('new old');
  expect(getIds(makeGetArchivedFolderDocs()(docs, 'd1'))).toBe('archived');
});

it('lists the pages of a doc in their order', () => {
  const page = (id: string, fields: Partial<DocRecord>): DocRecord => ({ id, parent_doc_id: 'x', ...fields });
  const docs = [
    page('new', { created_at: '2024-05-02T09:00:00.000Z' }),
    page('b', { order: 2 }),
    page('a', { order: 1 }),
    page('newest', { created_at: '2024-05-03T09:00:00.000Z' }),
  ];
  expect(getIds(makeGetDocPages()(docs, 'x'))).toBe('a b newest new');
});
