import { AjaxService } from '@/core/request';
import { store } from '@/store';

import { getDocShareLink } from './docs';
import { fetchEvents } from './external_calendar';
import { fetchMilestone } from './milestones';
import { createProject, inviteProjectUsers } from './projects';
import { updateTasksView } from './tasks_views';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));

const service = jest.mocked(AjaxService);
const sent = () => service.mock.calls.map(([{ method, url, data }]) => ({ route: `${method} ${url}`, data }));
const settle = () => new Promise((resolve) => setTimeout(resolve));

beforeEach(() => service.mockReset());

it.each([
  ['https://app.test/document?token=abc', 'abc'],
  ['https://app.test/document?token=', null],
  ['https://app.test/document', null],
  [undefined, null],
])('reads the share token of %s', async (url, token) => {
  service.mockResolvedValue({ data: { url } });
  expect(await getDocShareLink('d1')).toBe(token);
});

it('gives milestones their dates as numbers, and none as null', async () => {
  service.mockResolvedValue({ data: { id: 'm1', start: '1970-01-01T00:00:01.000Z', end: null } });
  expect(await fetchMilestone('m1')).toEqual({ id: 'm1', start: 1000, end: null });
});

it('asks for calendars whose id would cut the path', () => {
  const { url } = fetchEvents.request('google', 'en.german#holiday@group.v.calendar.google.com', {});
  expect(new URL(url, 'https://api.test').hash).toBe('');
});

it('sends one change of a view at a time, then the newest', async () => {
  const answers: (() => void)[] = [];
  service.mockImplementation(() => new Promise((resolve) => answers.push(() => resolve({ data: {} }))));
  const updates = [
    updateTasksView('v1', { name: 'a' }),
    updateTasksView('v1', { name: 'b', is_pinned: true }),
    updateTasksView('v1', { name: 'c' }),
  ];
  expect(sent()).toMatchObject([{ data: { name: 'a' } }]);

  answers[0]!();
  await settle();
  expect(sent()).toMatchObject([{ data: { name: 'a' } }, { data: { name: 'c', is_pinned: true } }]);

  answers[1]!();
  await Promise.all(updates);
  expect(sent()).toHaveLength(2);
});

it.each([
  ['the workspace it was made in, though another is open', { teamToken: 'next', teamUrl: 'globex' }, 2],
  ['nobody once the user has signed out', { masterToken: undefined }, 1],
])('sends the change of a view that had to wait to %s', async (_where, change, requests) => {
  const session = { masterToken: 'account', teamToken: 'former', teamUrl: 'acme' };
  const setSession = (payload: object) => store.dispatch({ type: 'AUTH_DETAILS_SET_REQUESTED', payload });
  setSession(session);
  let answer = () => {};
  service.mockReturnValueOnce(new Promise((resolve) => (answer = () => resolve({ data: {} }))));
  service.mockResolvedValue({ data: {} });
  updateTasksView('v1', { name: 'a' });
  const waiting = updateTasksView('v1', { name: 'b' }).catch(() => undefined);
  setSession({ ...session, ...change });
  answer();
  await waiting;
  const places = service.mock.calls.map(([{ headers }, , token]) => [headers?.url, token]);
  expect(places).toEqual(Array(requests).fill(['acme', 'former']));
  setSession({});
});

it('invites newcomers even when the others are refused', async () => {
  service.mockRejectedValueOnce({ response: { status: 403 } }).mockResolvedValueOnce({
    data: { invited: ['u2'] },
  });
  const people = [{ email: 'a@b.c' }, { email: 'd@e.f', isNew: true }];
  expect(await inviteProjectUsers('p1', people)).toEqual({ invited: ['u2'] });
  expect(sent().map(({ route }) => route)).toEqual([
    'post projects/p1/invite_existing',
    'post projects/p1/invite',
  ]);
});

it('sends a new project without what only the device needs', () => {
  const form = createProject.request({ name: 'x', offset_date: null, color: '#ccc', members: [] })
    .data as any;
  expect([...form.keys()]).toEqual(['name']);
});
