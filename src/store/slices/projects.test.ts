import type { Action } from '@/store/shapes';
import { projects } from './projects';

const after = (...actions: Action[]) =>
  actions.reduce<ReturnType<typeof projects> | undefined>(projects, undefined)!;

const fetched = (...list: object[]): Action => ({
  type: 'PROJECTS_FETCH_SUCCEEDED',
  payload: { projects: list, hasMore: false },
});

it('keeps a stored project when a list brings it again, and adds the new ones', () => {
  const state = after(
    fetched({ id: 'p1', name: 'Website' }),
    fetched({ id: 'p2', name: 'Shop' }, { id: 'p1', name: 'Old name' }),
  );
  expect(state.items).toEqual([
    { id: 'p1', name: 'Website' },
    { id: 'p2', name: 'Shop' },
  ]);
});

it('shows a project again that could not be fetched by itself', () => {
  const state = after(
    { type: 'PROJECT_FETCH_REQUESTED', payload: { projectId: 'p1' } },
    { type: 'PROJECT_FETCH_FAILED', payload: { projectId: 'p1', status: 500 } },
    fetched({ id: 'p1', name: 'Website' }),
  );
  expect(state.items).toEqual([{ id: 'p1', name: 'Website' }]);
});

it('leaves the fetch state to the active projects', () => {
  const state = after(fetched({ id: 'p1' }));
  const later = [
    { type: 'PROJECTS_FETCH_REQUESTED', payload: { archived: true } },
    { type: 'PROJECTS_FETCH_FAILED', payload: { archived: true } },
  ].reduce(projects, state);
  expect(later).toBe(state);
});

describe('a project made here', () => {
  const fragment = { id: null, name: 'Launch', description: 'In May' };
  const request = { type: 'PROJECT_CREATE_REQUESTED', payload: { project: fragment } };
  const success = {
    type: 'PROJECT_CREATE_SUCCEEDED',
    payload: {
      projectId: 'p1',
      fragment,
      project: { id: 'p1', nice_id: 'LAU', description: undefined },
    },
  };
  const event = {
    type: 'PROJECT_ADD_SOCKET',
    payload: { project: { id: 'p1', name: 'Launch', nice_id: 'LAU', description: 'In May' } },
  };

  it.each([
    ['before the answer', [request, event, success]],
    ['after the answer', [request, success, event]],
  ])('is listed once when its event comes %s', (_case, actions) => {
    expect(after(...actions).items).toEqual([
      { id: 'p1', name: 'Launch', nice_id: 'LAU', description: 'In May' },
    ]);
  });

  it('makes room for the one that the service is still building', () => {
    const answer = {
      type: 'PROJECT_CREATE_SUCCEEDED',
      payload: { projectId: undefined, fragment, project: { id: undefined } },
    };
    expect(after(request, answer).items).toEqual([]);
  });

  it('is not listed when it only serves as a template', () => {
    const project = { id: 'p1', customTemplate: true };
    expect(after({ type: 'PROJECT_ADD_SOCKET', payload: { project } }).items).toEqual([]);
  });
});

it('clears the fields given as unset and shows a new logo at once', () => {
  const [project] = after(fetched({ id: 'p1', description: 'Old', logo: 'https://a/logo.png' }), {
    type: 'PROJECT_UPDATE_REQUESTED',
    payload: { projectId: 'p1', projectProps: { description: undefined, logoBase64: 'data:image/png' } },
  }).items;
  expect(project).toEqual({ id: 'p1', description: undefined, logo: 'data:image/png' });
});

it.each([
  ['PROJECT_USER_REMOVE_SOCKET', { userId: 'u1', projectId: 'p1' }, [null, ['u2']], ['u1', ['u2', 'u1']]],
  ['TEAM_USER_REMOVE_SOCKET', { userId: 'u1' }, ['u1', ['u2']], ['u1', ['u2']]],
  ['USER_REMOVE_REQUESTED', { userId: 'u2', projectId: 'p2' }, ['u1', ['u2']], ['u1', ['u1']]],
])('%s takes the user out of the projects that it concerns', (type, payload, ...expected) => {
  const state = after(
    fetched({ id: 'p1', owner: 'u1', members: ['u2'] }, { id: 'p2', owner: 'u1', members: ['u2', 'u1'] }),
    { type, payload },
  );
  expect(state.items.map(({ owner, members }) => [owner, members])).toEqual(expected);
});

it.each([
  ['a member', false, ['owned', 'joined', 'elsewhere']],
  ['the owner of the team', true, ['owned', 'joined', 'foreign', 'elsewhere']],
])('leaves %s who is taken out of a portfolio the projects that they are in', (_who, isTeamOwner, left) => {
  const { items } = after(
    fetched(
      { id: 'owned', subteam: 's1', owner: 'me', members: [] },
      { id: 'joined', subteam: 's1', owner: 'u2', members: ['me'] },
      { id: 'foreign', subteam: 's1', owner: 'u2', members: ['u3'], archived: true },
      { id: 'elsewhere', owner: 'u2', members: [] },
    ),
    { type: 'SUBTEAM_KICK_SOCKET', payload: { subteamId: 's1', userId: 'me', isTeamOwner } },
  );
  expect(items.map(({ id }) => id)).toEqual(left);
});

it('follows its chat: a call that is over leaves the project', () => {
  const [project, other] = after(
    fetched({ id: 'p1', general_discussion: 'c1', zoom_join_url: 'https://zoom' }, { id: 'p2' }),
    {
      type: 'DISCUSSION_UPDATE_SOCKET',
      payload: { discussionId: 'c1', discussion: { id: 'c1', pinned_message: 'm1' } },
    },
  ).items;
  expect(project).toMatchObject({ zoom_join_url: undefined, pinned_message: 'm1' });
  expect(other).toEqual({ id: 'p2' });
});

it('follows the user who silences its chat on another device', () => {
  const isMuted = (...types: string[]) =>
    after(
      fetched({ id: 'p1', general_discussion: 'c1' }, { id: 'p2', general_discussion: 'c2' }),
      ...types.map((type) => ({ type, payload: { discussionId: 'c1', userId: 'u1' } })),
    ).items.map(({ general_discussion_muted }) => general_discussion_muted);
  expect(isMuted('DISCUSSION_MUTE_SOCKET')).toEqual([true, undefined]);
  expect(isMuted('DISCUSSION_MUTE_SOCKET', 'DISCUSSION_UNMUTE_SOCKET')).toEqual([false, undefined]);
});

it('keeps one tab for each module, changes and removes it', () => {
  const project_modules = [{ id: 'e1', name: 'Map' }];
  const added = {
    type: 'PROJECT_MODULE_ADD_SOCKET',
    payload: { projectId: 'p1', projectModule: { id: 'e2', name: 'Plan' } },
  };
  const state = after(fetched({ id: 'p1', project_modules }, { id: 'p2' }), added, added, {
    type: 'PROJECT_MODULE_UPDATE_SOCKET',
    payload: { projectId: 'p1', moduleId: 'e2', moduleProps: { disabled: true } },
  });
  expect(state.items[0]!.project_modules).toEqual([
    { id: 'e1', name: 'Map' },
    { id: 'e2', name: 'Plan', disabled: true },
  ]);
  const removed = projects(state, { type: 'PROJECT_MODULE_REMOVE_SOCKET', payload: { moduleId: 'e1' } });
  expect(removed.items[0]!.project_modules).toMatchObject([{ id: 'e2' }]);
  expect(projects(removed, { type: 'PROJECT_MODULE_REMOVE_SOCKET', payload: { moduleId: 'e1' } })).toBe(
    removed,
  );
});
