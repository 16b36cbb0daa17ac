import { root } from '@/frame/root_worker';
import { type Alert, subscribeToAlerts } from '@/core/alerts';
import { AjaxService } from '@/core/request';
import { createProject, fetchProjects, inviteToProject, updateProject } from '@/domain/projects/actions';
import { addSubteamMembers, createSubteam } from '@/domain/subteams/actions';
import { createTaskGroup, updateTaskGroup } from '@/domain/task_groups/actions';
import { storage } from '@/platform/storage';
import { startWorkers, store } from '@/store';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
jest.mock('@/core/log', () => ({ ...jest.requireActual('@/core/log'), logError: jest.fn() }));
const service = jest.mocked(AjaxService);
startWorkers(root);

const getProjects = () => store.getState().projects.items;
const signIn = (id: string) =>
  store.dispatch({ type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user: { id } } });

beforeEach(() => {
  service.mockReset();
  store.dispatch({ type: 'TEAM_CHANGE' });
  store.dispatch({ type: 'TEAM_FETCH_SUCCEEDED', payload: { team: { id: 't1', owner: 'boss' } } });
  signIn('me');
});

describe('a new project', () => {
  it.each([
    ["the team's owner is in it", 'me', ['ann'], ['ann', 'boss']],
    ["the team's owner is in it once", 'me', ['boss'], ['boss']],
    ["the team's owner is no member of an own one", 'boss', undefined, []],
  ])('%s', async (_case, userId, members, expected) => {
    signIn(userId);
    service.mockResolvedValue({ data: { project_id: 'p1' } });
    const answer = createProject({ name: 'New house', members });
    expect(getProjects()).toMatchObject([{ initials: 'NH', owner: userId, members: expected }]);
    await expect(answer).resolves.toBe('p1');
    expect(getProjects()).toMatchObject([{ id: 'p1' }]);
  });
});

describe('people chosen for a project that the service still builds', () => {
  const settle = () => new Promise((resolve) => setTimeout(resolve, 20));
  const lost = new Error('Network Error');
  const refused = { response: { status: 403 } };
  const kiosk = { id: 'p2', name: 'Kiosk', owner: 'me', members: [] as string[] };
  /** to whom invitations went out, by project */
  const getInvited = () =>
    service.mock.calls.flatMap(([{ url, data }]: any[]) =>
      url?.endsWith('/invite_existing')
        ? `${url.split('/')[1]}: ${data.invitees.map((one: any) => one.email)}`
        : [],
    );

  interface Visit {
    /** of every invitation */
    failure?: unknown;
    url?: string;
    me?: string;
  }

  /** What the app does at its start, when the service has these projects. */
  async function openTeam(projects: object[], { failure, url = 'acme', me = 'me' }: Visit = {}) {
    store.dispatch({ type: 'TEAM_CHANGE' });
    store.dispatch({ type: 'TEAM_FETCH_SUCCEEDED', payload: { team: { id: url, url } } });
    const users = ['ann', 'ben'].map((id) => ({ id, email: `${id}@b.c` }));
    store.dispatch({ type: 'USERS_FETCH_SUCCEEDED', payload: { users } });
    signIn(me);
    service.mockImplementation(async ({ method, url }) => {
      if (failure && url?.endsWith('/invite_existing')) throw failure;
      return { data: method === 'get' ? { projects } : { name: 'Kiosk' } };
    });
    await fetchProjects(false);
    await settle();
  }

  beforeEach(async () => {
    localStorage.clear();
    await openTeam([{ ...kiosk, id: 'p1' }]);
    await createProject({ name: 'Kiosk', invitees: [{ email: 'ann@b.c' }, { email: 'Ben@b.c' }] });
    await settle();
    expect(getInvited()).toEqual([]);
  });
  afterEach(() => jest.restoreAllMocks());

  it('are invited once it comes, also after a restart', async () => {
    await openTeam([{ ...kiosk, id: 'p9' }], { url: 'globex' });
    await openTeam([{ ...kiosk, id: 'p1' }]);
    for (const project of [{ ...kiosk, id: 'p3', owner: 'ann' }, kiosk, { ...kiosk, id: 'p4' }]) {
      store.dispatch({ type: 'PROJECT_ADD_SOCKET', payload: { project } });
      await settle();
    }
    await openTeam([kiosk]);
    expect(getInvited()).toEqual(['p2: ann@b.c,Ben@b.c']);
  });

  it.each([
    ['only those whom a lost try has missed', lost, ['ben'], ['p2: ann@b.c,Ben@b.c', 'p2: ann@b.c']],
    ['nobody when just the answer was lost', lost, ['ann', 'ben'], ['p2: ann@b.c,Ben@b.c']],
    ['nobody after a refusal', refused, [], ['p2: ann@b.c,Ben@b.c']],
  ])('are tried again: %s', async (_case, failure, members, expected) => {
    await openTeam([kiosk], { failure });
    await openTeam([{ ...kiosk, members }]);
    await openTeam([kiosk]);
    expect(getInvited()).toEqual(expected);
  });

  it('are invited though the device has no room to keep them', async () => {
    const keep = jest.spyOn(storage, 'setItem').mockRejectedValue(new Error('The quota has been exceeded.'));
    await createProject({ name: 'Stall', invitees: [{ email: 'ann@b.c' }] });
    await settle();
    store.dispatch({
      type: 'PROJECT_ADD_SOCKET',
      payload: { project: { ...kiosk, id: 'p7', name: 'Stall' } },
    });
    await settle();
    expect(getInvited()).toEqual(['p7: ann@b.c']);
    keep.mockRestore();
    store.dispatch({ type: 'LOGOUT' }); // those who still wait for the other project
    await settle();
  });

  it('are each invited into their own of two projects with the same name', async () => {
    await createProject({ name: 'Kiosk', invitees: [{ email: 'ann@b.c' }] });
    for (const id of ['p2', 'p3']) {
      store.dispatch({ type: 'PROJECT_ADD_SOCKET', payload: { project: { ...kiosk, id } } });
      await settle();
    }
    expect(getInvited()).toEqual(['p2: ann@b.c,Ben@b.c', 'p3: ann@b.c']);
  });

  it('are invited into the very project that was made, whatever it is called by then', async () => {
    service.mockImplementation(async ({ url }) => {
      if (url === 'projects') return { data: { project_id: 'p5' } };
      throw lost;
    });
    await createProject({ name: 'Stall', invitees: [{ email: 'ann@b.c' }] });
    await settle();
    const stall = { ...kiosk, id: 'p5', name: 'Market stall' };
    await openTeam([stall], { me: 'ben' });
    expect(getInvited()).toHaveLength(1); // whoever else uses the device sends nothing
    await openTeam([stall]);
    expect(getInvited()).toEqual(['p5: ann@b.c', 'p5: ann@b.c']);
  });

  it.each([
    ['the user has logged out', () => store.dispatch({ type: 'LOGOUT' })],
    ['it has not come for long', () => jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 8 * 86_400_000)],
  ])('are forgotten when %s', async (_case, happen) => {
    happen();
    await openTeam([kiosk]);
    expect(getInvited()).toEqual([]);
  });
});

it('changes a project only after the service has agreed, when asked to', async () => {
  store.dispatch({ type: 'PROJECT_ADD_SOCKET', payload: { project: { id: 'p1', name: 'Old' } } });
  service.mockResolvedValue({ data: {} });
  const answer = updateProject('p1', { name: 'New' }, false, true);
  expect(getProjects()).toMatchObject([{ name: 'Old' }]);
  await answer;
  expect(getProjects()).toMatchObject([{ name: 'New', initials: 'N' }]);
  expect(service).toHaveBeenCalledTimes(1);
});

describe('an invitation', () => {
  const alerts: Alert[] = [];
  subscribeToAlerts((alert) => alerts.push(alert));
  beforeEach(() => alerts.splice(0));
  const ann = { id: 'u1', name: 'Ann', email: 'ann@example.com' };
  const newcomer = { email: 'new@example.com', role: 'regular' };

  it.each([
    ['names up to three', [ann, newcomer, ann], 'Invitation to Ann, new@example.com, Ann has been sent.'],
    ['counts more', [ann, ann, ann, newcomer], 'Invitation to 4 users has been sent.'],
  ])('%s', async (_case, people, text) => {
    service.mockResolvedValue({ data: { invited: [] } });
    await inviteToProject('p1', people);
    expect(alerts.map((alert) => alert.text)).toEqual([text]);
  });

  it('that is refused is not announced', async () => {
    service.mockRejectedValue(new Error('Refused'));
    await expect(inviteToProject('p1', [ann])).rejects.toThrow('Refused');
    expect(alerts.map((alert) => alert.text).join()).not.toContain('has been sent');
  });
});

it('adds the members to a new portfolio once it exists', async () => {
  service.mockResolvedValue({ data: { id: 's1' } });
  await expect(createSubteam({ name: 'Houses', members: ['ann'] })).resolves.toBe('s1');
  expect(service.mock.calls.map(([{ method, url }]) => `${method} ${url}`)).toEqual([
    'post subteams',
    'put subteams/s1/members',
  ]);
  expect(store.getState().subteams.items).toMatchObject([{ id: 's1', members: ['ann'] }]);
});

it.each([
  [
    'portfolio',
    () => createSubteam({ name: 'Houses' }),
    () => addSubteamMembers(store.getState().subteams.items[0]!.id, ['ann']),
    'put subteams/s1/members',
  ],
  [
    'status',
    () => createTaskGroup({ name: 'Waiting', project: 'p1' }),
    () => updateTaskGroup(store.getState().taskGroups.items[0]!.id, { name: 'On hold' }),
    'put task_groups/s1',
  ],
])('a new %s can be changed before the service has named it', async (_kind, create, change, expected) => {
  service.mockResolvedValue({ data: { id: 's1', task_group: { id: 's1' } } });
  await Promise.all([create(), change()]);
  const { method, url } = service.mock.lastCall![0];
  expect(`${method} ${url}`).toBe(expected);
});
