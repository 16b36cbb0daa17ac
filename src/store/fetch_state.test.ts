import { makeGetFetchedState, makeGetFetchedStateWithoutId } from '@/store/fetch_state';
import { rootReducer } from '@/store/root_reducer';

const getFetched = makeGetFetchedState();
const message = { id: 'temp-1', chat: 'c1', text: 'Hello' };
const run = (...actions: { type: string; payload?: unknown }[]) =>
  actions.reduce(rootReducer, rootReducer(undefined, { type: 'START' }));

it('reads a query that was never made as not fetched', () => {
  const { fetchInfo } = run().milestones;
  expect(getFetched(fetchInfo, 'project', 'p1')).toBe(false);
  expect(getFetched(fetchInfo, 'nothing', 'p1')).toBe(false);
  expect(getFetched(undefined, 'project', undefined)).toBe(false);
  expect(makeGetFetchedStateWithoutId()(fetchInfo, 'project')).toBe(false);
});

it('finds the folders at the top of a project, which have no folder above them', () => {
  const { fetchInfo } = run({
    type: 'FOLDERS_FETCH_SUCCEEDED',
    payload: { projectId: 'p1', folders: [] },
  }).folders;
  expect(getFetched(fetchInfo, 'p1', undefined)).toBe(true);
  expect(getFetched(fetchInfo, 'p1', 'f1')).toBe(false);
});

it('lets only failed lists be asked for again when the connection is back', () => {
  const before = run(
    { type: 'MILESTONES_FETCH_FAILED', payload: { projectId: 'p1' } },
    { type: 'MILESTONES_FETCH_SUCCEEDED', payload: { projectId: 'p2', milestones: [] } },
    { type: 'SUBTEAMS_FETCH_FAILED', payload: {} },
  );
  expect(getFetched(before.milestones.fetchInfo, 'project', 'p1')).toBe(true);
  expect(before.subteams.fetched).toBe(true);

  const after = rootReducer(before, { type: 'CONNECTION_RESTORED' });
  expect(getFetched(after.milestones.fetchInfo, 'project', 'p1')).toBe(false);
  expect(getFetched(after.milestones.fetchInfo, 'project', 'p2')).toBe(true);
  expect(after.subteams.fetched).toBe(false);
  expect(after.tasks).toBe(before.tasks);
});

it('lets single records be asked for again, but neither what was refused nor an unsent message', () => {
  const before = run(
    { type: 'FILE_FETCH_FAILED', payload: { fileId: 'f1' } },
    { type: 'FILE_FETCH_FAILED', payload: { fileId: 'f2', status: 403 } },
    { type: 'MESSAGE_SEND_REQUESTED', payload: { message } },
    { type: 'MESSAGE_SEND_FAILED', payload: { fragment: message } },
  );
  const { files, messages } = rootReducer(before, { type: 'CONNECTION_RESTORED' });
  expect(files.items.map(({ shouldRefetch }) => shouldRefetch)).toEqual([true, undefined]);
  expect(messages).toBe(before.messages);
  const [asked] = rootReducer(
    { ...before, files },
    { type: 'FILE_FETCH_REQUESTED', payload: { fileId: 'f1' } },
  ).files.items.slice(-1);
  expect(asked).toEqual({ id: 'f1', loading: true });
});
