import type { Action } from '@/store/shapes';
import { files } from './files';

const run = (state: ReturnType<typeof files> | undefined, ...actions: Action[]) =>
  actions.reduce<ReturnType<typeof files> | undefined>(files, state)!;
const after = (...actions: Action[]) => run(undefined, ...actions);

const start = (name: string, size = 200): Action => ({
  type: 'FILE_UPLOAD_START',
  payload: { file: { name, size } },
});

it.each([
  [{ taskId: 't1', projectId: 'p1' }, 'task', 't1'],
  [{ folderId: 'd1', projectId: 'p1' }, 'folder', 'd1'],
  [{ projectId: 'p1', userId: 'u1' }, 'project', 'p1'],
  [{ userId: 'u1', type: 'message' }, 'user-message', 'u1'],
  [{ userId: 'u1' }, 'user', 'u1'],
])('keeps the fetch state of %j under %s and %s', (query, key, owner) => {
  const initial = after({ type: '' });
  const { fetchInfo } = after({ type: 'FILES_FETCH_REQUESTED', payload: query });
  expect(fetchInfo).toEqual({ ...initial.fetchInfo, [key]: { [owner]: { loading: true } } });
});

describe('an upload', () => {
  it('goes from being prepared to finished', () => {
    const file = { name: 'a.png', size: 200 };
    const prepared = after({ type: 'FILE_PROCESS_START', payload: { file } });
    expect(prepared.processing).toEqual([file]);

    const started = run(prepared, start('a.png'), {
      type: 'FILE_UPLOAD_PROGRESS',
      payload: { fileId: 'f1', fileName: 'a.png', loaded: 50 },
    });
    expect(started).toMatchObject({ processing: [], uploading: [{ ...file, id: 'f1', progress: 0.25 }] });

    const finished = run(started, {
      type: 'FILES_UPLOAD_SUCCEEDED',
      payload: { files: [{ id: 'f1', name: 'renamed.png' }] },
    });
    expect(finished.items).toMatchObject([{ id: 'f1', name: 'renamed.png' }]);
    expect(finished.uploading).toEqual([{ ...file, id: 'f1', progress: 1, uploaded: expect.any(Number) }]);
  });

  it('keeps the addresses that the socket brought before the answer', () => {
    const processed = { id: 'f1', name: 'a.png', url: '/a', thumbnail: '/small', download: '/save' };
    const uploaded = { id: 'f1', name: 'a.png', url: null, thumbnail: null, download: null };
    const { items } = after(
      start('a.png'),
      { type: 'FILE_ADD_SOCKET', payload: { fileId: 'f1', file: processed, withUpload: true } },
      { type: 'FILES_UPLOAD_SUCCEEDED', payload: { files: [uploaded] } },
    );
    expect(items).toEqual([processed]);
  });

  it('is not taken for another one of the same name', () => {
    const state = after(
      start('a.png'),
      { type: 'FILE_UPLOAD_PROGRESS', payload: { fileId: 'f1', fileName: 'a.png', loaded: 50 } },
      start('a.png'),
      { type: 'FILE_UPLOAD_PROGRESS', payload: { fileId: 'f2', fileName: 'a.png', loaded: 100 } },
    );
    expect(state.uploading.map(({ id, progress }) => [id, progress])).toEqual([
      ['f1', 0.25],
      ['f2', 0.5],
    ]);
  });

  it('of a message ends with the message, sent or failed', () => {
    const fragment = { id: 'temp-1', files: [{ name: 'a.png' }] };
    const started = after(start('a.png'), start('b.png'));
    const sent = run(started, { type: 'MESSAGE_SEND_SUCCEEDED', payload: { message: {}, fragment } });
    expect(sent.uploading.map(({ progress }) => progress)).toEqual([1, undefined]);
    const failed = run(started, { type: 'MESSAGE_SEND_FAILED', payload: { fragment } });
    expect(failed.uploading.map(({ name }) => name)).toEqual(['b.png']);
  });
});

it('puts an announced file first, and brings a removed one back', () => {
  const add = (file: { id: string; name: string }) => ({
    type: 'FILE_ADD_SOCKET',
    payload: { fileId: file.id, file },
  });
  const state = after(add({ id: 'f1', name: 'a.png' }), add({ id: 'f2', name: 'b.png' }), {
    type: 'FILES_REMOVE_SOCKET',
    payload: { fileIds: ['f1'] },
  });
  expect(state.items).toEqual([
    { id: 'f2', name: 'b.png' },
    { id: 'f1', removed: true },
  ]);
  expect(run(state, add({ id: 'f1', name: 'a.png' })).items[1]).toEqual({ id: 'f1', name: 'a.png' });
});

it('removes the files of a removed task', () => {
  const state = after(
    { type: 'FILES_FETCH_SUCCEEDED', payload: { files: [{ id: 'f1', task: 't1' }, { id: 'f2' }] } },
    { type: 'TASK_REMOVE_SOCKET', payload: { taskId: 't1' } },
  );
  expect(state.items).toEqual([{ id: 'f1', removed: true }, { id: 'f2' }]);
});

it.each([{ project: { id: 'p1' } }, { project_id: 'p1' }, { project: 'p1' }])(
  'stays in its project when it is fetched by itself with %j',
  (place) => {
    const state = after({ type: 'FILE_FETCH_SUCCEEDED', payload: { file: { id: 'f1', ...place } } });
    expect(state.items).toMatchObject([{ id: 'f1', project: 'p1' }]);
  },
);
