import { root } from '@/frame/root_worker';
import { setRoot } from '@/navigation/openers';
import { AjaxService, connectSession } from '@/core/request';
import { trackEvent } from '@/core/tracking';
import { storage } from '@/platform/storage';
import { userStorage } from '@/store/user_storage';
import { keepText, readKeptTexts } from '@/domain/docs/kept_steps';
import { getLinkedAccounts } from '@/domain/teams/selectors';
import { startWorkers, store } from '@/store';

import { connectAuth, leaveDeletedTeam, logout, startSession, switchTeam } from './leave';
import { mayLeave } from './may_leave';
import { restoreOrigin } from './origin';
import { signup } from './enter';
import { login, readLoginDetails, saveAuth } from './session';

jest.mock('@/core/request', () => ({
  ...jest.requireActual('@/core/request'),
  AjaxService: jest.fn(),
  connectSession: jest.fn(),
}));
jest.mock('@/core/tracking', () => ({
  trackEvent: jest.fn(async () => {}),
  trackSignup: jest.fn(),
  setUserTrackingProp: jest.fn(),
}));
jest.mock('@/navigation/layouts', () => ({ auth: jest.fn(), appLoading: jest.fn() }));
jest.mock('@/navigation/openers', () => ({
  setRoot: jest.fn(),
  showOverlay: jest.fn(),
  navigateToMyTasks: jest.fn(),
}));

const service = jest.mocked(AjaxService);
const session = { masterToken: 'account', teamToken: 'team', teamUrl: 'acme' };
const makeToken = (email: string) => `x.${btoa(JSON.stringify({ email }))}.x`;
const [own, linked] = ['ann@b.c', 'ben@b.c'].map(makeToken) as [string, string];
const farewell: string[] = [];
const UNSENT = ['plenor_unsent_messages', 'plenor_doc_steps', 'plenor_doc_texts'];

startWorkers(root);
connectAuth({
  clearQueryCache: () => farewell.push('cache'),
  removePushRegistration: async (masterToken) => {
    farewell.push(`push of ${masterToken}`);
  },
});

const { logout: endSession } = jest.mocked(connectSession).mock.lastCall![0];

beforeEach(async () => {
  farewell.length = 0;
  jest.clearAllMocks();
  service.mockResolvedValue({ data: {} });
  await saveAuth(session, true);
});

afterEach(() => jest.useRealTimers());

it('keeps the session for the next start only when asked to', async () => {
  expect(await readLoginDetails()).toEqual(session);
  await saveAuth({ masterToken: 'other' });
  expect(store.getState().auth).toEqual({ masterToken: 'other' });
  expect(await readLoginDetails()).toEqual(session);

  await saveAuth({ masterToken: 'other' }, true);
  expect(await readLoginDetails()).toEqual({ masterToken: 'other', teamToken: null, teamUrl: null });
});

it('leaves nothing behind when the user logs out', async () => {
  store.dispatch({ type: 'LINKED_TEAMS_FETCH_SUCCEEDED', payload: { items: [{ master_token: 'x' }] } });
  jest.useFakeTimers();
  logout();
  expect(setRoot).toHaveBeenCalled();
  expect(store.getState().auth).toEqual(session);

  await jest.runAllTimersAsync();
  expect(farewell).toEqual(['push of account', 'cache']);
  expect(service.mock.calls).toMatchObject([
    [
      { url: 'auth/logout', data: { expire_tokens: ['account', 'team'] }, headers: { url: 'acme' } },
      undefined,
      'team',
    ],
  ]);
  expect(store.getState().auth).toEqual({});
  expect(store.getState().teams.linkedTeams).toEqual([]);
  expect(await readLoginDetails()).toEqual({ masterToken: null, teamToken: null, teamUrl: null });
});

it.each([
  ['stay for the same user when the service ends the session', endSession, ['Draft', 'Draft', 'Draft']],
  ['go with a user who logs out', logout, [null, null, null]],
])('unsent texts %s', async (_case, leave, expected) => {
  UNSENT.forEach((key) => localStorage.setItem(key, 'Draft'));
  jest.useFakeTimers();
  leave();
  await jest.runAllTimersAsync();
  expect(store.getState().auth).toEqual({});
  expect(UNSENT.map((key) => localStorage.getItem(key))).toEqual(expected);
});

it('takes only the texts of a deleted team', async () => {
  const texts = { acme_ann: { t1: 'Gone' }, globex_ann: { t2: 'Draft' }, acme_ben: { t3: 'Draft' } };
  UNSENT.forEach((key) => localStorage.setItem(key, JSON.stringify(texts)));
  store.dispatch({ type: 'TEAM_FETCH_SUCCEEDED', payload: { team: { id: 't1', url: 'acme' } } });
  store.dispatch({ type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user: { id: 'ann' } } });
  jest.useFakeTimers();
  leaveDeletedTeam();
  await jest.runAllTimersAsync();
  expect(store.getState().auth).toEqual({});
  const { acme_ann: _gone, ...others } = texts;
  expect(UNSENT.map((key) => JSON.parse(localStorage.getItem(key)!))).toEqual(UNSENT.map(() => others));
});

it('leaves alone who has signed in in another tab, when the service ends the session of this one', async () => {
  const newer = { masterToken: 'newer', teamToken: 'other', teamUrl: 'globex' };
  Object.entries(newer).forEach(([key, value]) => localStorage.setItem(key, value));
  jest.useFakeTimers();
  endSession();
  await jest.runAllTimersAsync();
  expect(store.getState().auth).toEqual({});
  expect(await readLoginDetails()).toEqual(newer);
});

describe('in another tab of the browser', () => {
  const change = async (stored: Record<string, string | undefined>) => {
    const values = { masterToken: undefined, originAccount: undefined, ...stored };
    for (const [key, value] of Object.entries(values)) {
      if (value) localStorage.setItem(key, value);
      else localStorage.removeItem(key);
    }
    jest.useFakeTimers();
    window.dispatchEvent(new StorageEvent('storage', { key: 'masterToken' }));
    await jest.runAllTimersAsync();
  };
  const originAccount = JSON.stringify({ master_token: own, teams: [] });

  beforeEach(() => saveAuth({ masterToken: own, teamToken: 'team', teamUrl: 'acme' }, true));

  it.each([
    ['somebody else has signed in', { masterToken: linked, teamUrl: 'globex' }],
    ['the user has logged out', {}],
  ])('this one shows nothing of the user any more when %s', async (_case, stored) => {
    await change(stored);
    expect(setRoot).toHaveBeenCalled();
    expect(store.getState().auth).toEqual({});
    expect((await readLoginDetails()).masterToken).toBe((stored as typeof session).masterToken ?? null);
  });

  it.each([
    ['signed in anew', { masterToken: makeToken('ann@b.c') }],
    ['entered a linked workspace', { masterToken: linked, originAccount }],
  ])('the user may have %s', async (_case, stored) => {
    await change(stored);
    expect(setRoot).not.toHaveBeenCalled();
  });

  it('the user may have come back from the linked workspace that this one shows', async () => {
    localStorage.setItem('originAccount', originAccount);
    await restoreOrigin();
    await saveAuth({ masterToken: linked, teamToken: 'other', teamUrl: 'globex' });
    await change({ masterToken: own });
    expect(setRoot).not.toHaveBeenCalled();
    store.dispatch({ type: 'LOGOUT' });
  });
});

it('lets the user in though the device has no room for the session', async () => {
  const keep = jest.spyOn(storage, 'setItem').mockRejectedValue(new Error('The quota has been exceeded.'));
  await startSession({ masterToken: own, teamToken: 'team', teamUrl: 'globex' });
  expect(store.getState().auth).toMatchObject({ masterToken: own, teamUrl: 'globex' });
  keep.mockRestore();
});

it('leaves nothing of a user to the next one who signs in over the session', async () => {
  store.dispatch({ type: 'LINKED_TEAMS_FETCH_SUCCEEDED', payload: { items: [{ master_token: 'x' }] } });
  await startSession({ masterToken: own, teamUrl: 'globex' });
  expect(farewell).toEqual(['push of account', 'cache']);
  expect(service.mock.calls.map(([{ url }]) => url)).toEqual(['auth/logout']);
  expect(store.getState().auth).toMatchObject({ masterToken: own, teamUrl: 'globex' });
  expect(store.getState().teams.linkedTeams).toEqual([]);
  expect(await readLoginDetails()).toMatchObject({ masterToken: own, teamToken: null, teamUrl: 'globex' });
});

it('leaves nothing of a user whom the team has refused to the next one, who signs up', async () => {
  store.dispatch({ type: 'LINKED_TEAMS_FETCH_SUCCEEDED', payload: { items: [{ master_token: 'x' }] } });
  localStorage.setItem('originAccount', JSON.stringify({ master_token: linked, teams: [] }));
  await restoreOrigin();
  service.mockResolvedValue({ data: { id: 'u1', master_token: own } });
  await signup({ email: 'ann@b.c', code: '1234', name: 'Ann', password: 'x' });
  expect(getLinkedAccounts(store.getState().teams)).toEqual([]);
  expect(localStorage.getItem('originAccount')).toBeNull();
  expect(store.getState().auth).toEqual({ masterToken: own });
  expect(await readLoginDetails()).toEqual({ masterToken: own, teamToken: null, teamUrl: null });
});

it('signs the log-out of an account without a team with nothing, for another session is open by then', async () => {
  await saveAuth({ masterToken: linked }, true);
  await startSession({ masterToken: own, teamToken: 'next', teamUrl: 'globex' });
  expect(service.mock.calls).toMatchObject([
    [{ data: { expire_tokens: [linked] }, headers: { url: '' } }, undefined, ''],
  ]);
});

it('offers the way back from a linked workspace, over a restart too', async () => {
  const visit = async (masterToken: string) => {
    const switched = switchTeam('globex', undefined, { masterToken, teamToken: 'other' });
    await jest.runAllTimersAsync();
    await switched;
  };
  const getAccounts = () => getLinkedAccounts(store.getState().teams).map(({ master_token }) => master_token);
  await saveAuth({ masterToken: own }, true);
  jest.useFakeTimers();
  await visit(linked);
  expect(getAccounts()).toEqual([own]);
  expect(farewell).toEqual([]);

  store.dispatch({ type: 'LOGOUT' });
  expect(getAccounts()).toEqual([]);
  await restoreOrigin();
  expect(getAccounts()).toEqual([own]);
  await visit(own);
  expect(getAccounts()).toEqual([]);
});

it('keeps what a user left unsent for that user alone', async () => {
  jest.useFakeTimers();
  const signIn = async (id: string) => {
    logout();
    await jest.runAllTimersAsync();
    await saveAuth(session, true);
    store.dispatch({ type: 'TEAM_FETCH_SUCCEEDED', payload: { team: { id: 't1', url: 'acme' } } });
    store.dispatch({ type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user: { id, self: true } } });
  };
  await signIn('ann');
  await userStorage.set('draft', 'Not yet');
  await signIn('ben');
  expect(await userStorage.get('draft')).toBeNull();
  await signIn('ann');
  expect(await userStorage.get('draft')).toBe('Not yet');
});

it('takes no text of others along, whom the service has signed out, nor asks about it', async () => {
  const enter = async (id: string) => {
    await saveAuth({ ...session, masterToken: makeToken(`${id}@b.c`) }, true);
    store.dispatch({ type: 'TEAM_FETCH_SUCCEEDED', payload: { team: { id: 't1', url: 'acme' } } });
    store.dispatch({ type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user: { id, self: true } } });
  };
  const leave = async (end: () => unknown) => {
    end();
    await jest.runAllTimersAsync();
  };
  jest.useFakeTimers();
  await enter('ann');
  await keepText('t1', { docId: 'd1', text: 'Of Ann' });
  await leave(endSession);
  await enter('ben');
  expect(await mayLeave()).toBe(true);
  await keepText('t2', { docId: 'd1', text: 'Of Ben' });
  await leave(logout);
  await enter('ben');
  expect(await readKeptTexts()).toEqual({});
  await enter('ann');
  expect(await readKeptTexts()).toMatchObject({ t1: { text: 'Of Ann' } });
});

it('tells the service nothing when nobody is signed in', async () => {
  await saveAuth({}, true);
  jest.useFakeTimers();
  logout();
  await jest.runAllTimersAsync();
  expect(service).not.toHaveBeenCalled();
  expect(farewell).toEqual(['cache']);
});

it('opens another team at the next start too', async () => {
  jest.useFakeTimers();
  const switched = switchTeam('globex', '/p1/tasks');
  await jest.runAllTimersAsync();
  await switched;
  expect(store.getState().auth.teamUrl).toBe('globex');
  expect(await readLoginDetails()).toMatchObject({ teamUrl: 'globex' });
  expect(localStorage.getItem('initialRoute')).toBe('/p1/tasks');
});

it.each([
  ['signed in', {}, 1],
  ['asked for a code first', { additionalAuth: 'tfa' }, 0],
])('counts a log-in when the user is %s', async (_case, extra, events) => {
  service.mockResolvedValue({ data: { master_token: 'a', team_tokens: [], ...extra } });
  await login({ email: 'a@b.c', password: 'x' });
  expect(trackEvent).toHaveBeenCalledTimes(events);
});

it("rejects with the service's words when a successful answer holds a refusal", async () => {
  service.mockResolvedValue({ data: { error: { details: { message: 'Wrong password' } } } });
  await expect(login({ email: 'a@b.c', password: 'x' })).rejects.toBe('Wrong password');
});
