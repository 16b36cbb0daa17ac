import type { Action } from '@/store/shapes';
import { users } from './users';

const after = (...actions: Action[]) =>
  actions.reduce<ReturnType<typeof users> | undefined>(users, undefined)!;

const team = (...list: object[]): Action => ({ type: 'USERS_FETCH_SUCCEEDED', payload: { users: list } });
const me = { type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user: { id: 'u1', name: 'Ada' } } };
const ask = (userId: string): Action => ({ type: 'USER_FETCH_REQUESTED', payload: { userId } });
const fail = (userId: string, status: number): Action => ({
  type: 'USER_FETCH_FAILED',
  payload: { userId, status },
});

it('puts the current user first', () => {
  const state = after(team({ id: 'u2', name: 'Bo' }, { id: 'u1', name: 'Ada' }), me);
  expect(state.items.map(({ id }) => id)).toEqual(['u1', 'u2']);
  expect(state).toMatchObject({ currentUserId: 'u1', currentUserFetched: true, currentUserLoading: false });
});

describe('a user who cannot be fetched', () => {
  it.each([
    ['is gone when the service knows nobody', 404, { id: 'u2', removed: true }],
    ['is no more than missing when the request fails', 500, { id: 'u2', error: true }],
  ])('%s', (_case, status, left) => {
    const state = after(ask('u2'), fail('u2', status));
    expect(state.items).toEqual([left]);
    expect(users(state, team({ id: 'u2', name: 'Bo' })).items).toEqual([{ id: 'u2', name: 'Bo' }]);
  });

  it.each([
    [500, {}],
    [404, { removed: true }],
  ])('keeps the name that is known after a failure %i', (status, marks) => {
    const state = after(team({ id: 'u2', name: 'Bo' }), ask('u2'), fail('u2', status));
    expect(state.items).toEqual([{ id: 'u2', name: 'Bo', ...marks }]);
  });
});

it('stores a user once who was asked for by the id of the account', () => {
  const user = { id: 'u2', user_id: 'a2', name: 'Bo' };
  const answer = { type: 'USER_FETCH_SUCCEEDED', payload: { userId: 'a2', user } };
  expect(after(team(user), ask('a2'), answer).items).toEqual([user]);
  const elsewhere = after(me);
  expect(users(elsewhere, answer)).toBe(elsewhere);
});

it.each([
  ['a new role of somebody unknown', { role: 'manager', role_id: null }, []],
  ['a person who was invited', { id: 'u3', pending: true }, [{ id: 'u3', pending: true }]],
])('%s', (_case, user, added) => {
  const state = after(me, { type: 'USER_UPDATE_SOCKET', payload: { userId: 'u3', user } });
  expect(state.items.slice(1)).toEqual(added);
});

describe('leaving', () => {
  it.each([
    ['one project', { userId: 'u2', projectId: 'p1' }],
    ['all projects', { userId: 'u2', projectsOnly: true }],
  ])('%s, a user stays in the team', (_case, payload) => {
    const state = after(team({ id: 'u2', name: 'Bo' }));
    expect(users(state, { type: 'USER_REMOVE_REQUESTED', payload })).toBe(state);
  });

  it('the team, a user keeps the name, and can come back', () => {
    const user = { id: 'u2', name: 'Bo' };
    const left = after(
      team(user),
      { type: 'TEAM_USER_REMOVE_SOCKET', payload: { userId: 'u2' } },
      team(user),
    );
    expect(left.items).toEqual([{ ...user, removed: true }]);
    const invited = users(left, { type: 'USER_UPDATE_SOCKET', payload: { userId: 'u2', user } });
    expect(invited.items[0]!.removed).toBeUndefined();
  });
});

it('shows a new picture before it is uploaded', () => {
  const state = after(me, {
    type: 'CURRENT_USER_UPDATE_REQUESTED',
    payload: { userProps: { avatarBase64: 'data:image/png' } },
  });
  expect(state.items).toEqual([{ id: 'u1', name: 'Ada', avatar: 'data:image/png' }]);
});

it('switches a notification on, once, and off', () => {
  const change = (enabled: boolean) => ({
    type: 'USER_NOTIFICATION_UPDATE_SOCKET',
    payload: { type: 'task', action: 'assign', transport: 'mobile', enabled },
  });
  const on = after(me, change(true), change(true));
  expect(on.items[0]!.notificationSettings).toEqual({
    mobile: [{ type: 'task', action: 'assign', transport: 'mobile' }],
  });
  expect(users(on, change(false)).items[0]!.notificationSettings).toEqual({ mobile: [] });
});
