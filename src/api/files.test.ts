import { AjaxService, RequestError } from '@/core/request';
import { uploadFiles } from '@/domain/files/actions';
import { root } from '@/frame/root_worker';
import { startWorkers } from '@/store';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
jest.mock('@/core/log', () => ({ ...jest.requireActual('@/core/log'), logError() {} }));
jest.useFakeTimers();
startWorkers(root);

it('ends a failed upload also when the service never says whether it has the file', async () => {
  jest.mocked(AjaxService).mockImplementation(async ({ method, onUploadProgress }) => {
    if (method === 'get') return new Promise(() => {});
    onUploadProgress?.({ loaded: 1, total: 1 });
    throw new RequestError('Network Error', { status: 0 });
  });
  const hasEnded = jest.fn();
  const file = new File(['cup'], 'cup.png', { type: 'image/png' });
  void uploadFiles([{ name: file.name, type: file.type, uri: '', file }]).then(hasEnded);
  await jest.advanceTimersByTimeAsync(70_000);
  expect(hasEnded).toHaveBeenCalledWith(undefined);
});
