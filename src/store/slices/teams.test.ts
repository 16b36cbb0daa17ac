import type { Action } from '@/store/shapes';
import { teams } from './teams';

const after = (...actions: Action[]) =>
  actions.reduce<ReturnType<typeof teams> | undefined>(teams, undefined)!;

const current: Action = {
  type: 'TEAM_FETCH_SUCCEEDED',
  payload: { team: { id: 't1', url: 'acme', owner: 'u1', members: ['u2'] } },
};
const list: Action = {
  type: 'TEAMS_FETCH_SUCCEEDED',
  payload: {
    items: [
      { id: 't2', url: 'other' },
      { id: 't1', url: 'acme' },
    ],
  },
};
const linked: Action = {
  type: 'LINKED_TEAMS_FETCH_SUCCEEDED',
  payload: { items: [{ master_token: 'secret', teams: [] }] },
};

it('keeps the linked accounts for the next team, and forgets them with the session', () => {
  const switched = after(current, linked, { type: 'TEAM_CHANGE' });
  expect(switched).toMatchObject({ items: [], currentTeamFetched: false, linkedTeams: [{ teams: [] }] });
  expect(teams(switched, { type: 'LOGOUT' }).linkedTeams).toEqual([]);
});

it('knows the current team also after the list was fetched, and fetched anew', () => {
  const state = after(current, list);
  expect(state.items.map(({ id, is_current }) => [id, is_current])).toEqual([
    ['t1', true],
    ['t2', undefined],
  ]);
  const stale = { ...state, items: state.items.map((team) => ({ ...team, shouldRefetch: true })) };
  expect(teams(stale, list).items[0]).toMatchObject({ id: 't1', is_current: true, members: ['u2'] });
});

it('has the other teams as the newest list has them, since nobody tells of their changes', () => {
  const state = after(current, list, {
    type: 'TEAMS_FETCH_SUCCEEDED',
    payload: { items: [{ id: 't3', url: 'third' }], hasMore: true },
  });
  expect(state.items.map(({ id }) => id)).toEqual(['t1', 't2', 't3']);
  const left = teams(state, {
    type: 'TEAMS_FETCH_SUCCEEDED',
    payload: { items: [{ id: 't3', url: 'third', name: 'Renamed' }], hasMore: false },
  });
  expect(left.items.map(({ id, name }) => [id, name])).toEqual([
    ['t1', undefined],
    ['t3', 'Renamed'],
  ]);
});

it.each([
  ['TEAM_INVITE_USERS_SUCCEEDED', { users: ['u2', 'u3'] }, ['u2', 'u3']],
  ['PROJECT_ADD_SOCKET', { project: { id: 'p1', members: ['u1', 'u4'] } }, ['u2', 'u4']],
  ['PROJECT_INVITE_USERS_SUCCEEDED', { projectId: 'p1', users: undefined }, ['u2']],
  ['USER_INVITE_ACCEPT_SOCKET', { userId: 'u3', user: { id: 'u3' } }, ['u2', 'u3']],
  ['USER_UPDATE_SOCKET', { userId: 'u3', user: { id: 'u3' } }, ['u2', 'u3']],
  ['USER_UPDATE_SOCKET', { userId: 'u1', user: { id: 'u1' } }, ['u2']],
  ['USER_UPDATE_SOCKET', { userId: 'u3', user: { available: true } }, ['u2']],
  ['TEAM_USER_REMOVE_SOCKET', { userId: 'u2' }, []],
  ['USER_REMOVE_REQUESTED', { userId: 'u2', projectId: 'p1' }, ['u2']],
  ['USER_REMOVE_REQUESTED', { userId: 'u2', projectsOnly: true }, ['u2']],
])('%s %j leaves the members %j', (type, payload, members) => {
  expect(after(current, { type, payload }).items[0]!.members).toEqual(members);
});

it('changes the team that an event names', () => {
  const state = after(current, list, {
    type: 'TEAM_UPDATE_SOCKET',
    payload: { teamUrl: 'other', team: { name: 'Other' } },
  });
  expect(state.items[1]!.name).toBe('Other');
  expect(teams(state, { type: 'TEAM_REMOVE_SOCKET', payload: { teamUrl: 'other' } }).items).toHaveLength(1);
});
