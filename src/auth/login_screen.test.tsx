import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { root } from '@/frame/root_worker';
import { subscribeToAlerts } from '@/core/alerts';
import { push, setRoot } from '@/navigation/openers';
import { AjaxService } from '@/core/request';
import { appleAccount } from '@/platform/apple_account';
import { startWorkers, store } from '@/store';

import { LoginScreen } from './login_screen';
import { readLoginDetails, saveAuth } from '@/domain/session/session';
import { renderPage } from './test_page';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
jest.mock('@/navigation/layouts', () => ({
  main: () => 'main',
  signup: (values: object) => ['signup', values],
  teamChooser: ({ teamTokens }: { teamTokens: unknown[] }) => ['teamChooser', teamTokens.length],
}));
jest.mock('@/navigation/openers', () => ({ push: jest.fn(async () => {}), setRoot: jest.fn() }));
jest.mock('@/platform/apple_account', () => ({
  appleAccount: { isAvailable: () => true, signIn: jest.fn() },
}));

const service = jest.mocked(AjaxService);
const alerts: string[] = [];
const acme = { token: 'team', team: { id: 't1', url: 'acme' } };

/** The service's answers, by the call's address. */
const answer = (bodies: Record<string, object>) =>
  service.mockImplementation(async ({ url }: any) => ({ data: bodies[url] ?? {} }));

startWorkers(root);
subscribeToAlerts(({ text }) => alerts.push(text));

beforeEach(async () => {
  alerts.length = 0;
  jest.clearAllMocks();
  await saveAuth({}, true);
  renderPage(<LoginScreen componentId="login" />);
});

function submit(email: string, password: string) {
  fireEvent.change(screen.getByPlaceholderText('Work email'), { target: { value: email } });
  fireEvent.change(screen.getByPlaceholderText('Password'), { target: { value: password } });
  fireEvent.click(screen.getByText('Login'));
}

it.each([
  ['', '', 'Type in email and password'],
  ['ana', 'x', 'Enter valid email address'],
  ['', 'x', 'Enter valid email address'],
  ['ana@acme.test', '', 'Enter valid password'],
])('does not send %j with password %j', (email, password, text) => {
  submit(email, password);
  expect(alerts).toEqual([text]);
  expect(service).not.toHaveBeenCalled();
});

it('enters the only team, with one request for two taps, and finds it at the next start', async () => {
  answer({ 'auth/signin': { master_token: 'account', team_tokens: [acme] } });
  submit(' ana@acme.test ', 'x');
  fireEvent.click(screen.getByText('Login'));
  await waitFor(() => expect(setRoot).toHaveBeenCalledWith('main'));
  expect(service).toHaveBeenCalledTimes(1);
  expect(service.mock.calls[0]![0]).toMatchObject({ data: { email: 'ana@acme.test' } });
  expect(await readLoginDetails()).toEqual({ masterToken: 'account', teamToken: 'team', teamUrl: 'acme' });
});

it.each([
  ['no team', []],
  ['several teams', [acme, { ...acme, token: 'other' }]],
])('lets a user of %s choose', async (_case, team_tokens) => {
  answer({ 'auth/signin': { master_token: 'account', team_tokens } });
  submit('ana@acme.test', 'x');
  await waitFor(() => expect(push).toHaveBeenCalledWith('login', ['teamChooser', team_tokens.length]));
  expect(store.getState().auth).toEqual({});
});

it('says once why the service refuses', async () => {
  answer({ 'auth/signin': { error: { details: { message: 'Wrong password' } } } });
  submit('ana@acme.test', 'x');
  await waitFor(() => expect(alerts).toEqual(['Wrong password']));
});

describe('with an Apple account', () => {
  const credential = { idToken: 'id', nonce: 'n' };
  const signIn = jest.mocked(appleAccount.signIn);
  const tap = () => fireEvent.click(screen.getByText('Sign in with Apple'));

  it('opens the sign-up at the first team for a new user', async () => {
    signIn.mockResolvedValue(credential);
    answer({ 'auth/apple': { token: 'account', signup: true } });
    tap();
    await waitFor(() => expect(push).toHaveBeenCalledWith('login', ['signup', { step: 'team' }]));
    expect(await readLoginDetails()).toMatchObject({ masterToken: 'account', teamUrl: null });
  });

  it.each([
    ['new', { token: 'account', signup: true }],
    ['known', { token: 'account' }],
  ])('leaves a %s user nothing of the one who was refused before', async (_case, reply) => {
    await saveAuth({ masterToken: 'refused', teamUrl: 'globex' });
    store.dispatch({
      type: 'LINKED_TEAMS_FETCH_SUCCEEDED',
      payload: { items: [{ master_token: 'refused' }] },
    });
    signIn.mockResolvedValue(credential);
    answer({ 'auth/apple': reply, 'auth/tokens': { team_tokens: [acme] } });
    tap();
    await waitFor(() => expect(store.getState().auth.masterToken).toBe('account'));
    expect(store.getState().teams.linkedTeams).toEqual([]);
  });

  it('enters the team of a known one', async () => {
    signIn.mockResolvedValue(credential);
    answer({ 'auth/apple': { token: 'account' }, 'auth/tokens': { team_tokens: [acme] } });
    tap();
    await waitFor(() => expect(setRoot).toHaveBeenCalledWith('main'));
    expect(store.getState().auth).toMatchObject({ masterToken: 'account', teamUrl: 'acme' });
  });

  it('says why it failed, but nothing when the user turned it down', async () => {
    signIn.mockResolvedValueOnce(null);
    await act(async () => tap());
    expect(alerts).toEqual([]);
    signIn.mockRejectedValueOnce('No Apple account on this phone');
    tap();
    await waitFor(() => expect(alerts).toEqual(['No Apple account on this phone']));
  });
});
