import { userStorage } from '@/store/user_storage';
import { storage } from '@/platform/storage';

let mockTeamUrl: string | undefined;
let mockUserId: string | null;
jest.mock('@/store/accessors', () => ({
  getCurrentTeamUrl: () => mockTeamUrl,
  getCurrentUserId: () => mockUserId,
}));

beforeEach(async () => {
  await storage.removeItem('plenor_user_storage');
  mockTeamUrl = 'acme';
  mockUserId = 'u1';
});

it('keeps what each user left in each team', async () => {
  await userStorage.set('favoritesCollapsed', false);
  mockUserId = 'u2';
  expect(await userStorage.get('favoritesCollapsed')).toBeNull();
  mockUserId = 'u1';
  expect(await userStorage.get('favoritesCollapsed')).toBe(false);
  expect(await userStorage.get('sidebar')).toBeUndefined();
});

it('keeps nothing before the user is known', async () => {
  mockUserId = null;
  await userStorage.set('sidebar', { expanded: true });
  expect(await userStorage.get('sidebar')).toBeNull();
  expect(await storage.getItem('plenor_user_storage')).toBeNull();
});

it('writes overlapping changes one after the other, to the team in which they began', async () => {
  const changes = [userStorage.set('a', 1), userStorage.set('b', 2)];
  mockTeamUrl = 'other';
  await Promise.all(changes);
  expect(await userStorage.get('a')).toBeNull();
  mockTeamUrl = 'acme';
  expect([await userStorage.get('a'), await userStorage.get('b')]).toEqual([1, 2]);
});

it('starts afresh when the stored item can’t be read', async () => {
  await storage.setItem('plenor_user_storage', '{"acme_u1');
  expect(await userStorage.get('a')).toBeNull();
  await userStorage.set('a', 1);
  expect(await userStorage.get('a')).toBe(1);
});
