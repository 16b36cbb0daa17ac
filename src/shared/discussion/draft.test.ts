import { storage } from '@/platform/storage';
import { userStorage } from '@/store/user_storage';
import { openDraft } from './draft';

jest.mock('@/store/accessors', () => ({ getCurrentTeamUrl: () => 'team', getCurrentUserId: () => 'me' }));

beforeEach(async () => {
  await storage.removeItem('plenor_user_storage');
  await userStorage.set('editor-c1', 'Stored');
});

it('comes back, unless the user has begun to type', async () => {
  expect(await openDraft('c1').restore()).toBe('Stored');
  const draft = openDraft('c1');
  draft.change('N');
  expect(await draft.restore()).toBe('');
});

it('leaves the stored text alone until the user has changed it', async () => {
  await openDraft('c1').save();
  expect(await userStorage.get('editor-c1')).toBe('Stored');
  const draft = openDraft('c1');
  draft.change('New');
  draft.change('');
  await draft.save();
  expect(await userStorage.get('editor-c1')).toBe('');
});
