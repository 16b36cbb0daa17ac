import { subteams } from './subteams';

const stored = subteams(undefined, {
  type: 'SUBTEAMS_FETCH_SUCCEEDED',
  payload: { subteams: [{ id: 's1', name: 'Design', members: ['u1', 'u2'] }] },
});

it.each([
  ['SUBTEAM_ADD_MEMBERS_SUCCEEDED', { subteamId: 's1', users: ['u2', 'u3'] }, ['u1', 'u2', 'u3']],
  ['SUBTEAM_REMOVE_MEMBERS_SUCCEEDED', { subteamId: 's1', users: ['u2', 'u3'] }, ['u1']],
  ['SUBTEAM_KICK_SOCKET', { subteamId: 's1', userId: 'u1' }, ['u2']],
  ['TEAM_USER_REMOVE_SOCKET', { userId: 'u1' }, ['u2']],
  ['USER_REMOVE_REQUESTED', { userId: 'u1', projectsOnly: true }, ['u1', 'u2']],
  ['USER_REMOVE_REQUESTED', { userId: 'u1', projectId: 'p1' }, ['u1', 'u2']],
])('%s %j leaves the members %j', (type, payload, members) => {
  expect(subteams(stored, { type, payload }).items[0]!.members).toEqual(members);
});

it.each([
  ['The list is too long', 'The list is too long'],
  [{ status: 500 }, true],
])('keeps what went wrong: %j', (message, error) => {
  const state = subteams(stored, { type: 'SUBTEAMS_FETCH_FAILED', payload: { message } });
  expect(state).toEqual({ items: stored.items, loading: false, fetched: true, error });
});
