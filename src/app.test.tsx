import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { useEffect } from 'react';
import { App, prepareApp } from '@/app';
import { getTeamTokens, login } from '@/domain/session/calls';
import { readLoginDetails, saveAuth, setAuthDetails, type SessionValues } from '@/domain/session/session';
import { config } from '@/core/config';
import * as request from '@/core/request';
import { delay } from '@/core/utils';
import { LOGIN, MY_WORK, TASK_SINGLE } from '@/navigation/screens';
import { host, setMotion } from '@/navigation';
import { links } from '@/platform/links';
import { store } from '@/store';
import { addDemo } from '../service/demo';
import { createHandler } from '../service/http';
import { World } from '../service/world';
import { rootComponent } from '@/frame/register';

jest.mock('@/core/request', () => {
  const real = jest.requireActual('@/core/request');
  return { ...real, AjaxService: jest.fn(real.AjaxService) };
});
jest.mock('socket.io-client', () => ({
  io: () => ({ on() {}, once() {}, off() {}, emit() {}, connect() {}, disconnect() {}, io: { on() {} } }),
}));

jest.mock('@/platform/links', () => ({
  links: { getInitial: async () => null, subscribe: jest.fn(() => () => {}), open: jest.fn() },
}));

const { AjaxService: askService } = jest.requireActual<typeof request>('@/core/request');
const sent = jest.mocked(request.AjaxService);
const getSentUrls = () => sent.mock.calls.map(([{ url }]) => url);

const world = new World();
const service = createServer(createHandler({ world, dropSockets() {} }));
const shown: string[] = [];
/** Who was signed in when "My Work" went: screens save then what was typed in them. */
const leftAs: unknown[] = [];
let session: SessionValues;

/** Everything else is answered as always. */
const answerTo = (path: string, answer: () => Promise<{ data: any }>) =>
  sent.mockImplementation((call, ...rest) =>
    call.url.startsWith(path) ? answer() : askService(call, ...rest),
  );

/** Starts the app as somebody who has signed in before. */
async function start(values = session) {
  await saveAuth(values, true);
  await setAuthDetails({}); // only the device knows them at a start
  shown.length = 0;
  sent.mockClear();
  render(<App />);
}

const openLink = (url: string) => act(async () => jest.mocked(links.subscribe).mock.lastCall?.[0](url));

beforeAll(async () => {
  addDemo(world, {});
  await new Promise<void>((resolve) => service.listen(0, resolve));
  Object.assign(config, { HOST: `http://localhost:${(service.address() as AddressInfo).port}` });
  setMotion(false);
  host.on('didAppear', ({ componentName }) => shown.push(componentName));
  prepareApp();
  // What is tested here is what stands around the screens.
  const Screen = () => {
    useEffect(() => () => void leftAs.push(store.getState().auth.masterToken), []);
    return null;
  };
  for (const id of [MY_WORK, TASK_SINGLE]) host.register(id, () => Screen);
  rootComponent(() => () => null, 'zidorizu.parts.Sidebar');

  const { master_token } = await login({ email: 'demo@zidorizu.test', password: 'demo' });
  const { team_tokens } = await getTeamTokens(master_token);
  const { token, team } = team_tokens[0]!;
  session = { masterToken: master_token, teamToken: token, teamUrl: team.url };
});

beforeEach(() => sent.mockImplementation(askService));

afterAll(() => {
  service.closeAllConnections();
  service.close();
});

it('starts with the sign-in screen when nobody is signed in', async () => {
  await start({});
  await waitFor(() => expect(shown).toContain(LOGIN));
  expect(shown).not.toContain(MY_WORK);
});

it('loads the team in order, then opens what waited for it, and keeps the session', async () => {
  localStorage.setItem('initialRoute', '/P1/task/T1');
  // Slow enough for whoever asks with the outdated token to be refused first, which would sign the user out.
  sent.mockImplementation(async (call, ...rest) => {
    if (call.url.startsWith('teams/access/')) await delay(400);
    return askService(call, ...rest);
  });
  await start({ ...session, teamToken: 'outdated' });
  await waitFor(() => expect(shown).toContain(TASK_SINGLE));
  const order = ['teams', 'users/me', 'roles', 'state', 'members', 'subteams', 'projects', 'tasks_layouts'];
  expect(getSentUrls()[0]).toBe(`teams/access/${session.teamUrl}`);
  expect(getSentUrls().filter((url) => order.includes(url))).toEqual(order);
  expect(localStorage.getItem('initialRoute')).toBeNull();
  const { teamToken } = await readLoginDetails();
  expect(teamToken).not.toBe('outdated');
  expect(teamToken).toBe(store.getState().auth.teamToken);
});

it.each([
  ['SSO', { additional_info: {} }, 'This team requires you to Sign in via SSO'],
  ['TFA', {}, /requires Two Factor Authentication/],
  ['NotJoined', {}, 'You haven’t joined this workspace yet.'],
  ['IP', {}, 'This workspace doesn’t allow your network address.'],
])('says why the team stays closed: %s', async (reason, details, text) => {
  answerTo('teams/access/', async () => ({ data: { has_access: false, reason, ...details } }));
  await start();
  await screen.findByText(text);
  expect(getSentUrls()).not.toContain('members');
  expect(store.getState().auth.teamToken).toBeNull();
});

it('doesn’t take a missing answer for a refusal', async () => {
  answerTo('teams/access/', async () => {
    sent.mockImplementation(askService);
    throw new request.RequestError('Network Error', { status: 0 });
  });
  await start();
  await waitFor(() => expect(getSentUrls()).toContain('members'));
  expect(shown).not.toContain(LOGIN);
});

it('leaves the session alone until a link has proved its token and the user agrees', async () => {
  await start();
  await waitFor(() => expect(shown).toContain(MY_WORK));
  await openLink('zidorizu://signup/team?from=mail');
  await openLink('zidorizu://login-token/rubbish');
  await screen.findByText('This link doesn’t work any more.');
  answerTo('auth/tokens', async () => {
    throw new request.RequestError('Bad Gateway', { status: 502 });
  });
  await openLink('zidorizu://login-token/good');
  await screen.findByText(/^The service can’t be reached/);
  sent.mockImplementation(askService);
  expect(await readLoginDetails()).toMatchObject({ masterToken: session.masterToken });

  const guest = await login({ email: 'guest@zidorizu.test', password: 'demo' });
  await openLink(`zidorizu://login-token/${guest.master_token}&utm=mail`);
  const change = await screen.findByText('Change account');
  expect(store.getState().auth.masterToken).toBe(session.masterToken);
  leftAs.length = 0;
  fireEvent.click(change);
  await waitFor(() => expect(store.getState().auth.masterToken).toBe(guest.master_token));
  expect(leftAs).toEqual([session.masterToken]);
});
