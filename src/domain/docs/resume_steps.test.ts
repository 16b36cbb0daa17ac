import { root } from '@/frame/root_worker';
import { AjaxService } from '@/core/request';
import { startSession } from '@/domain/session/leave';
import { setAuthDetails } from '@/domain/session/session';
import { startWorkers, store } from '@/store';
import type { DocRecord } from '@/store/records';
import { forgetKeptSteps } from './kept_steps';
import { resumeAllSteps, resumeSteps } from './resume_steps';
import { noteText, sendStep, whenSent } from './steps';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
const service = jest.mocked(AjaxService);
startWorkers(root);

/** What the service got since the last look: steps, and notes by their text. */
function readPosted() {
  const posted = service.mock.calls.map(([{ data }]) => (data as any)?.changes ?? (data as any)?.content);
  service.mockClear();
  return posted.filter(Boolean);
}

function enter(userId = 'me', url = 'team') {
  store.dispatch({ type: 'TEAM_FETCH_SUCCEEDED', payload: { team: { id: url, url } } });
  store.dispatch({ type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user: { id: userId } } });
}

function startTeam() {
  enter();
  void resumeAllSteps();
}

let id: string;
let count = 0;

async function writeAndEnd(tellsText = true) {
  await forgetKeptSteps();
  id = `d${++count}`;
  enter();
  service.mockReset().mockRejectedValue({ status: 0 });
  ['a', 'b', 'c'].forEach((letter, index) => {
    const before = 'abc'.slice(0, index);
    sendStep(id, `+${letter}`, tellsText ? before : '');
    if (tellsText) noteText(id, before + letter);
  });
  await jest.advanceTimersByTimeAsync(1000);
  // Like the app's end this leaves nothing of them in memory.
  store.dispatch({ type: 'TEAM_CHANGE' });
  await jest.advanceTimersByTimeAsync(10_000);
  service.mockReset().mockResolvedValue({ data: { success: true } });
  enter();
}

beforeEach(() => {
  jest.useFakeTimers();
  return writeAndEnd();
});
afterEach(() => jest.useRealTimers());

const makeDoc = (content: string, mayEdit = true) =>
  ({ id, name: 'Doc', content, members: mayEdit ? [{ id: 'me' }] : [] }) as unknown as DocRecord;

const resume = async (content: string, mayEdit?: boolean) => {
  await resumeSteps(makeDoc(content, mayEdit));
  await whenSent(id);
  await jest.advanceTimersByTimeAsync(0); // for a note
};

it.each([
  ['all steps', '', true, ['+a', '+b', '+c']],
  ['those that the service doesn’t have', 'a', true, ['+b', '+c']],
  ['nothing when it has all', 'abc', true, []],
  ['a note when the doc has changed', 'x', true, ['abc']],
  ['a note when the user may no longer edit', '', false, ['abc']],
])('sends %s, once', async (_, content, mayEdit, posted) => {
  await Promise.all([resume(content, mayEdit), resume(content, mayEdit)]);
  expect(readPosted()).toEqual(posted);
  await resume('y');
  expect(readPosted()).toEqual([]);
});

it('sends all that is left when the page had not told its text', async () => {
  await writeAndEnd(false);
  await resume('x');
  expect(readPosted()).toEqual(['+a', '+b', '+c']);
});

it('keeps the text until a note can be made of it, also when the app ends first', async () => {
  service.mockRejectedValue({ status: 0 });
  await resume('x');
  store.dispatch({ type: 'TEAM_CHANGE' });
  await jest.advanceTimersByTimeAsync(60_000);
  service.mockReset().mockResolvedValue({ data: { success: true } });
  startTeam();
  await jest.advanceTimersByTimeAsync(1000);
  expect(readPosted()).toEqual(['abc']);
});

it.each([
  ['the rest of the steps', () => ({ data: makeDoc('a') }), ['+b', '+c']],
  ['a note when the doc has changed', () => ({ data: makeDoc('x') }), ['abc']],
  ['a note when the doc is gone', () => Promise.reject({ status: 404 }), ['abc']],
  ['nothing while the doc can’t be had', () => Promise.reject({ status: 0 }), []],
])('sends at the start of the team %s', async (_, answer, posted) => {
  service.mockImplementation(async ({ method }) =>
    method === 'get' ? answer() : { data: { success: true } },
  );
  startTeam();
  await jest.advanceTimersByTimeAsync(1000);
  expect(readPosted()).toEqual(posted);
});

it('sends them neither for another user, nor from another team, nor after somebody else’s log-in', async () => {
  enter('other');
  await resume('');
  store.dispatch({ type: 'TEAM_CHANGE' });
  enter('me', 'elsewhere');
  await resume('');
  expect(readPosted()).toEqual([]);
  await setAuthDetails({ masterToken: 'mine' });
  await startSession({ masterToken: 'another' });
  service.mockClear();
  enter('other');
  await resume('');
  expect(readPosted()).toEqual([]);
});
