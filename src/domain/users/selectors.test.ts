import {
  makeGetCurrentUser,
  makeGetResolvedNonGuestProjectUsers,
  makeGetResolvedProjectUsers,
  makeGetResolvedTeamUsers,
  makeGetSortedAndFilteredUsersWithoutConversations,
  makeGetSortedResolvedAndActiveNonGuestTeamUsersWithoutMe,
  makeGetUser,
} from '@/domain/users/selectors';
import type { DiscussionRecord, UserRecord } from '@/store/records';

const makeUser = (id: string, props: Partial<UserRecord> = {}): UserRecord => ({
  id,
  user_id: `account-${id}`,
  name: id,
  role: 'regular',
  ...props,
});
const getIds = (records: readonly { id: string }[]) => records.map(({ id }) => id).join(' ');

const users = [
  makeUser('zoe', { role: 'owner' }),
  makeUser('Bo'),
  makeUser('ann', { role: 'client' }),
  makeUser('mail', { name: undefined, email: 'Ada@example.com', pending: true }),
  makeUser('cleo', { role: 'custom' as any }), // what the service calls a role of the team's own
  makeUser('new', { role: undefined, loading: true }),
  makeUser('gone', { removed: true }),
];
// The owner is among the members too, as some records have it, and one member isn't loaded.
const team = { owner: 'zoe', members: ['Bo', 'ann', 'absent', 'zoe', 'mail', 'cleo', 'new', 'gone'] };

it('finds a user by the id of the member or of the account', () => {
  const getUser = makeGetUser();
  expect(getUser(users, 'Bo')).toBe(users[1]);
  expect(getUser(users, 'account-Bo')).toBe(users[1]);
  const slice = { items: users, currentUserId: null } as any;
  expect(makeGetCurrentUser()(slice)).toBeNull();
});

it('lists the people of a team by name, each once, the pinned one first', () => {
  const getTeamUsers = makeGetResolvedTeamUsers();
  expect(getIds(getTeamUsers(team, users))).toBe('mail ann Bo cleo gone new zoe');
  expect(getIds(getTeamUsers(team, users, 'cleo'))).toBe('cleo mail ann Bo gone new zoe');
  expect(getTeamUsers({ owner: 'zoe' }, users)).toHaveLength(0);
});

it('leaves out guests, me, and who has not joined or has left', () => {
  const getOthers = makeGetSortedResolvedAndActiveNonGuestTeamUsersWithoutMe();
  expect(getIds(getOthers(team, users, 'Bo'))).toBe('cleo zoe');
});

it('offers a direct chat with those who have none yet', () => {
  const chats = [
    { id: 'c1', type: 'direct', members: [{ id: 'Bo' }, { id: 'zoe' }] },
    { id: 'c2', type: 'group', members: [{ id: 'ann' }, { id: 'cleo' }] },
    { id: null as any, type: 'direct', members: [{ id: 'zoe' }, { id: 'new' }] }, // on its way
  ] as DiscussionRecord[];
  const getPartners = makeGetSortedAndFilteredUsersWithoutConversations();
  expect(getIds(getPartners(team, users, chats, true))).toBe('ann cleo new');
  expect(getIds(getPartners(team, users, chats, false))).toBe('cleo');
});

it("keeps a project's people the same while others change", () => {
  const project = { owner: 'cleo', members: ['ann', 'Bo'] };
  const getPeople = makeGetResolvedProjectUsers();
  const people = getPeople(project, users);
  expect(getIds(people)).toBe('cleo ann Bo');
  expect(getIds(makeGetResolvedNonGuestProjectUsers()(project, users))).toBe('cleo Bo');

  const replace = (changed: UserRecord) => users.map((user) => (user.id === changed.id ? changed : user));
  expect(getPeople(project, replace(makeUser('zoe', { online: true })))).toBe(people);
  expect(getPeople({ ...project }, users)).toBe(people);
  expect(getPeople(project, replace(makeUser('Bo', { online: true })))[2]).toMatchObject({ online: true });
});
