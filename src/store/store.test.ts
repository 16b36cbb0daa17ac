import { root } from '@/frame/root_worker';
import { createTempId } from '@/core/utils';
import { AjaxService, RequestError } from '@/core/request';
import { dispatchPromise, fetchResources, startWorkers, store } from '@/store';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));

const service = jest.mocked(AjaxService);
const task = (id: string) => store.getState().tasks.items.find((stored) => stored.id === id);
const taskIds = () => store.getState().tasks.items.map(({ id }) => id);
const send = (type: string, payload?: object) => dispatchPromise({ type, payload });

startWorkers(root);
beforeEach(() => {
  jest.spyOn(console, 'warn').mockImplementation(); // failures are logged
  store.dispatch({ type: 'TEAM_CHANGE' });
});

it('takes a task through fetching, creating, editing, a failure and a team change', async () => {
  service.mockResolvedValueOnce({ data: { tasks: [{ id: 't1', name: 'First' }] } });
  await fetchResources('TASKS_FETCH_REQUESTED', { projectId: 'p1' });
  expect(store.getState().tasks.fetchInfo.project!.p1).toMatchObject({ fetched: true, loading: false });

  // The socket is quicker than the answer.
  const made = { id: 'temp-1', name: 'Second' };
  service.mockImplementationOnce(async () => {
    store.dispatch({ type: 'TASK_ADD_SOCKET', payload: { task: { id: 't2', name: 'Second', order: 2 } } });
    return { data: { id: 't2', order: '2' } };
  });
  await send('TASK_CREATE_REQUESTED', { task: made });
  expect(taskIds()).toEqual(['t2', 't1']);

  service.mockResolvedValueOnce({ data: { id: 't2' } });
  await send('TASK_UPDATE_REQUESTED', { taskId: 't2', taskProps: { name: 'Renamed' } });

  service.mockRejectedValueOnce(new RequestError('x', { status: 500, response: { status: 500 } }));
  await expect(send('TASK_FETCH_REQUESTED', { taskId: 't2' })).rejects.toThrow();
  expect(task('t2')).toEqual({ id: 't2', name: 'Renamed', order: 2 });

  service.mockRejectedValueOnce(new RequestError('x', { status: 500, response: { status: 404 } }));
  await expect(send('TASK_FETCH_REQUESTED', { taskId: 't1' })).rejects.toThrow();
  expect(task('t1')).toEqual({ id: 't1', error: true, refused: true });

  service.mockImplementationOnce(async () => {
    store.dispatch({ type: 'TEAM_CHANGE' });
    return { data: { id: 't2', name: 'Of the former team' } };
  });
  await send('TASK_FETCH_REQUESTED', { taskId: 't2' });
  expect(taskIds()).toEqual([]);
});

it.each([
  ['gone, be it in words', { status: 404, response: { status: 'error' } }, true],
  ['not gone when another server answers', { status: 404 }, undefined],
])('says of a doc that it is %s', async (_case, failure, refused) => {
  service.mockRejectedValueOnce(new RequestError('x', failure));
  await expect(send('DOC_FETCH_REQUESTED', { docId: 'd1' })).rejects.toThrow();
  expect(store.getState().docs.items[0]!.refused).toBe(refused);
});

it('does not keep a caller waiting for an action that no worker answers', async () => {
  await send('SET_DRAWER_VISIBLE', { drawerVisible: true });
  expect(store.getState().appMobile.drawerVisible).toBe(true);
});

it.each([
  ['TASK', 'task', { created_by: 'me' }],
  ['MILESTONE', 'milestone', { created_by: 'me' }],
  ['DOC', 'doc', { author: 'me' }],
])('makes no second %s when only the answer to the first was lost', async (type, kind, by) => {
  store.dispatch({ type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user: { id: 'me' } } });
  const create = (others?: object) =>
    send(`${type}_CREATE_REQUESTED`, { [kind]: { id: createTempId(), name: 'Plan', ...others } });
  const add = (id: string, fields: object) => {
    const record = { id, name: 'Plan', created_at: new Date().toISOString(), ...fields };
    store.dispatch({ type: `${type}_ADD_SOCKET`, payload: { [kind]: record } });
  };
  service.mockReset().mockRejectedValue(new RequestError('Network Error', { status: 0 }));
  add('earlier', by);
  await expect(create()).rejects.toThrow();
  add('a colleague’s', { created_by: 'u2', author: 'u2' });
  await expect(create()).rejects.toThrow();
  add(`made ${kind}`, by);
  expect(await create()).toMatchObject({ id: `made ${kind}` });
  expect(service).toHaveBeenCalledTimes(2);

  // Whoever wants another one gets it, and whoever changes something what has changed.
  await expect(create()).rejects.toThrow();
  add(`another ${kind}`, by);
  await expect(create({ project: 'p1' })).rejects.toThrow();
  expect(service).toHaveBeenCalledTimes(4);
});

describe('a list of 250 folders', () => {
  beforeEach(() => {
    service.mockReset();
    service.mockImplementation(async ({ params }: any) => ({
      data: {
        items: Array.from({ length: 250 }, (_, index) => ({ id: `folder${index}` })).slice(
          params.offset,
          params.offset + params.limit,
        ),
        hasMore: params.offset + params.limit < 250,
      },
    }));
  });

  it.each([
    [true, 3, 250],
    [undefined, 3, 250],
    [false, 1, 100],
    [null, 1, 100],
  ])('comes in pages of 100, with "fetchAll" %s', async (fetchAll, requests, folders) => {
    const query = { projectId: 'p1', type: 'file', limit: 100 };
    const answer = await fetchResources('FOLDERS_FETCH_REQUESTED', query, fetchAll);

    expect(service).toHaveBeenCalledTimes(requests);
    expect(answer.items).toHaveLength(folders);
    expect(store.getState().folders.items).toHaveLength(folders);
  });

  it('asks for the next page when the screens have heard of the one before', async () => {
    store.dispatch({ type: 'TEAM_CHANGE' });
    let heard = 0;
    const stop = store.subscribe(() => (heard = store.getState().folders.items.length));
    const heardAtRequest: number[] = [];
    const answer = service.getMockImplementation()!;
    service.mockImplementation((request) => {
      heardAtRequest.push(heard);
      return answer(request);
    });
    await fetchResources('FOLDERS_FETCH_REQUESTED', { projectId: 'p1', type: 'file', limit: 100 });
    stop();
    expect(heardAtRequest).toEqual([0, 100, 200]);
  });
});
