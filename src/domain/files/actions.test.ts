import { root } from '@/frame/root_worker';
import { AjaxService } from '@/core/request';
import { fetchFiles, refetchProjectFiles, reloadUploading, uploadFiles } from '@/domain/files/actions';
import { makeGetUploadingFiles } from '@/domain/files/selectors';
import { startWorkers, store } from '@/store';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
jest.mock('@/core/errors', () => ({ handleServerError: jest.fn() }));
jest.mock('@/core/log', () => ({ ...jest.requireActual('@/core/log'), logError: jest.fn() }));
const service = jest.mocked(AjaxService);
startWorkers(root);

const getUploads = () => makeGetUploadingFiles()(store.getState().files.uploading);
const pick = (name: string) => ({ uri: 'data:text/plain;base64,YQ==', name, type: 'text/plain', size: 200 });

beforeEach(() => {
  service.mockReset();
  store.dispatch({ type: 'RESET_STORE' });
});
afterEach(() => jest.useRealTimers());

it('shows each upload by itself, and a finished one for three seconds', async () => {
  jest.useFakeTimers({ now: 1_000_000, doNotFake: ['queueMicrotask', 'nextTick'] });
  const requests: { finish: (answer: { data: unknown }) => void; fail: (error: Error) => void }[] = [];
  service.mockImplementation(() => new Promise((finish, fail) => requests.push({ finish, fail })));
  const first = uploadFiles([pick('a.txt')], { project: 'p1' });
  const second = uploadFiles([pick('a.txt')], { project: 'p1' });
  const third = uploadFiles([pick('a.txt')], { project: 'p1' });
  const report = (place: number, loaded: number) =>
    service.mock.calls[place]![0].onUploadProgress?.({ loaded, total: 100 });
  report(1, 50);
  report(0, 25);
  expect(getUploads().map(({ progress }) => progress)).toEqual([0.25, 0.5, undefined]);

  requests[2]!.fail(new Error('offline'));
  expect(await third).toBeUndefined();
  expect(getUploads()).toHaveLength(2);

  requests[0]!.finish({ data: { files: [{ id: 'f1', name: 'a.txt' }] } });
  expect(await first).toMatchObject([{ id: 'f1' }]);
  expect(getUploads().map(({ id, progress }) => [id, progress])).toEqual([
    ['f1', 1],
    [undefined, 0.5],
  ]);

  jest.setSystemTime(1_002_999);
  void reloadUploading();
  expect(getUploads()).toHaveLength(2);
  jest.setSystemTime(1_003_000);
  void reloadUploading();
  expect(getUploads().map(({ id }) => id)).toEqual([undefined]);

  requests[1]!.finish({ data: { files: [{ id: 'f2', name: 'a.txt' }] } });
  await second;
  expect(getUploads().map(({ id }) => id)).toEqual(['f2']);
});

it('asks again for the files of one project and its folders', async () => {
  const folders = ['p1', 'p2'].map((project) => ({ id: `folder of ${project}`, project_id: project }));
  store.dispatch({ type: 'FOLDERS_FETCH_SUCCEEDED', payload: { folders } });
  service.mockResolvedValue({ data: { files: [] } });
  for (const { id, project_id } of folders) {
    await fetchFiles({ projectId: project_id });
    await fetchFiles({ projectId: project_id, folderId: id });
  }
  void refetchProjectFiles('p1');
  const { project, folder } = store.getState().files.fetchInfo;
  const areFetched = [project, folder].map((lists) => Object.values(lists!).map(({ fetched }) => fetched));
  expect(areFetched).toEqual([
    [false, true],
    [false, true],
  ]);
});
