import { logError } from '@/core/log';
import { AjaxService, RequestError } from '@/core/request';
import { dispatchPromise, fetchResources, startWorkers, store } from '@/store';

import { root } from '@/frame/root_worker';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
jest.mock('@/core/log', () => ({ ...jest.requireActual('@/core/log'), logError: jest.fn() }));

const service = jest.mocked(AjaxService);
const steps: string[] = [];
const originalDispatch = store.dispatch;

startWorkers(root);

beforeEach(() => {
  steps.length = 0;
  jest.clearAllMocks();
  jest.spyOn(store, 'dispatch').mockImplementation((action: any) => {
    steps.push(action.type);
    return originalDispatch(action);
  });
});

const request = (type: string, payload?: object, preventSave?: boolean) =>
  dispatchPromise({ type: `${type}_REQUESTED`, payload, preventSave }).then(
    (result) => {
      steps.push('resolved');
      return result;
    },
    (error) => {
      steps.push('rejected');
      return error;
    },
  );

it('changes the store before the caller hears of it, and gives the caller the raw answer', async () => {
  service.mockResolvedValue({ data: { id: 't1', order: 3 } });
  expect(await request('TASK_CREATE', { task: { id: 'temp', name: 'Buy milk' } })).toEqual({
    id: 't1',
    order: 3,
  });
  expect(steps).toEqual(['TASK_CREATE_REQUESTED', 'TASK_CREATE_SUCCEEDED', 'resolved']);
  expect(store.getState().tasks.items).toMatchObject([{ id: 't1', name: 'Buy milk' }]);
});

it.each([
  ['the service refuses', 'TASK_FETCH', () => Promise.reject(new RequestError('x', { status: 500 }))],
  ['the answer lacks what counts', 'USERS_FETCH', () => Promise.resolve({ data: { users: [] } })],
  [
    'the answer has no place in the store',
    'ANNOTATION_CREATE',
    () => Promise.resolve({ data: { ok: true } }),
  ],
])('ends as a failure when %s', async (_case, type, answer) => {
  service.mockImplementation(answer);
  await request(type, {});
  expect(steps).toEqual([`${type}_REQUESTED`, `${type}_FAILED`, 'rejected']);
});

it('sends nothing when only the store is to change', async () => {
  originalDispatch({ type: 'TASK_ADD_SOCKET', payload: { task: { id: 't1', name: 'Buy milk' } } });
  await request('TASK_UPDATE', { taskId: 't1', taskProps: { name: 'Buy bread' } }, true);
  expect(service).not.toHaveBeenCalled();
  expect(steps).toEqual(['TASK_UPDATE_REQUESTED', 'resolved']);
  expect(store.getState().tasks.items[0]).toMatchObject({ id: 't1', name: 'Buy bread' });
});

it.each(['TEAM_CHANGE', 'LOGOUT'])('keeps late answers out of the store after %s', async (departure) => {
  let answer = (_answer: { data: object }) => {};
  service.mockReturnValue(new Promise((resolve) => (answer = resolve)) as any);
  const late = request('TASKS_FETCH', { projectId: 'p1' });
  store.dispatch({ type: departure });
  answer({ data: { tasks: [{ id: 'of-old-team' }] } });

  expect(await late).toMatchObject({ tasks: [{ id: 'of-old-team' }] });
  expect(steps).toEqual(['TASKS_FETCH_REQUESTED', departure, 'resolved']);
});

it('asks for no further pages of a list after the user has left the team', async () => {
  let answer = (_answer: { data: object }) => {};
  service.mockReturnValue(new Promise((resolve) => (answer = resolve)) as any);
  const list = fetchResources('USERS_FETCH_REQUESTED');
  store.dispatch({ type: 'TEAM_CHANGE' });
  answer({ data: { items: [{ id: 'u1' }], hasMore: true } });
  await list;
  expect(service).toHaveBeenCalledTimes(1);
});

it.each([
  ['changes of a record', 'TASK_UPDATE', (name: string) => ({ taskId: 't1', taskProps: { name } })],
  ['new records of a kind', 'TASK_CREATE', (name: string) => ({ task: { id: name, name, task: 't1' } })],
  ['messages', 'MESSAGE_SEND', (text: string) => ({ message: { id: text, text, chat: 'c1' } })],
])('sends %s one after the other, also after a refusal', async (_case, type, makePayload) => {
  const answers: ((refusal?: Error) => void)[] = [];
  service.mockImplementation(
    () =>
      new Promise((resolve, reject) =>
        answers.push((refusal) => (refusal ? reject(refusal) : resolve({ data: { id: 'x', data: {} } }))),
      ) as any,
  );
  const requests = ['first', 'second', 'third'].map((text) => request(type, makePayload(text)));
  for (const [index, refusal] of [new RequestError('x', { status: 500 }), undefined, undefined].entries()) {
    await new Promise((resolve) => setTimeout(resolve));
    expect(answers).toHaveLength(index + 1);
    answers[index]!(refusal);
  }
  await Promise.all(requests);
});

it.each([
  ['TASK_CREATE', { task: { id: 'temp-9', name: 'Write it down' } }, false],
  ['MESSAGE_UPDATE', { messageId: 'm1', messageProps: { text: 'Half past seven' } }, false],
  ['FILES_UPLOAD', { files: [{ name: 'plan.pdf' }], fileProps: { project: 'p1' } }, false],
  ['TASK_UPDATE', { taskId: 't1', taskProps: { completed: true } }, true],
])(
  'lets the browser ask before it closes while words or files are on their way: %s',
  async (type, payload, isSafe) => {
    const mayClose = () => window.dispatchEvent(new Event('beforeunload', { cancelable: true }));
    let answer = (_answer: object) => {};
    service.mockReturnValue(new Promise((resolve) => (answer = resolve)) as any);
    const change = request(type, payload);
    expect(mayClose()).toBe(isSafe);
    answer({ data: { id: 't9' } });
    await change;
    await new Promise((resolve) => setTimeout(resolve));
    expect(mayClose()).toBe(true);
  },
);

it('doesn’t let a change wait for one that hangs', async () => {
  jest.useFakeTimers();
  service.mockReturnValueOnce(new Promise(() => {}) as never).mockResolvedValueOnce({ data: {} });
  void request('TASK_UPDATE', { taskId: 't9', taskProps: { name: 'first' } });
  const second = request('TASK_UPDATE', { taskId: 't9', taskProps: { name: 'second' } });
  await jest.advanceTimersByTimeAsync(10_000);
  await second;
  expect(service).toHaveBeenCalledTimes(2);
  jest.useRealTimers();
});

it('logs no payload, which may hold a password', async () => {
  service.mockRejectedValue(new RequestError('x', { status: 400 }));
  await request('CURRENT_USER_UPDATE_PASSWORD', { userProps: { old_password: 'hunter2' } });
  expect(jest.mocked(logError).mock.calls).toHaveLength(1);
  expect(JSON.stringify(jest.mocked(logError).mock.calls)).not.toContain('hunter2');
});

it('goes on after a caller whose callback throws', async () => {
  service.mockRejectedValue(new Error('x'));
  const onError = jest.fn(() => {
    throw new Error('careless');
  });
  store.dispatch({ type: 'ROLES_FETCH_REQUESTED', payload: {}, onError });
  await new Promise((resolve) => setTimeout(resolve));
  expect(onError).toHaveBeenCalled();

  service.mockResolvedValue({ data: [{ id: 'r1' }] });
  expect(await request('ROLES_FETCH', {})).toEqual({ items: [{ id: 'r1' }] });
});

it('reports the progress of an upload while it runs', async () => {
  service.mockImplementation(async ({ onUploadProgress }) => {
    onUploadProgress?.({ loaded: 1, total: 4 });
    return { data: { files: [] } };
  });
  originalDispatch({ type: 'FILE_UPLOAD_START', payload: { file: { name: 'plan.pdf', size: 4 } } });
  await request('FILES_UPLOAD', { files: [{ name: 'plan.pdf' }], fileProps: { project: 'p1' } });
  expect(steps).toEqual([
    'FILES_UPLOAD_REQUESTED',
    'FILES_UPLOAD_PROGRESS',
    'FILES_UPLOAD_SUCCEEDED',
    'resolved',
  ]);
  expect(store.getState().files.uploading).toMatchObject([{ name: 'plan.pdf', progress: 0.25 }]);
});
