import { root } from '@/frame/root_worker';
import { type Alert, subscribeToAlerts } from '@/core/alerts';
import { AjaxService } from '@/core/request';
import { createProject, inviteToProject, updateProject } from '@/domain/projects/actions';
import { createSubteam } from '@/domain/subteams/actions';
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
