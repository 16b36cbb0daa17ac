import { root } from '@/frame/root_worker';
import { AjaxService, RequestError } from '@/core/request';
import { type MessageFragment, rejectMessage, sendAgain, sendMessage } from '@/domain/messages/actions';
import { startWorkers, store } from '@/store';
import type { StoredMessage } from '@/store/slices/messages';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
jest.mock('@/core/errors', () => ({ handleServerError: jest.fn() }));
jest.mock('@/core/log', () => ({ ...jest.requireActual('@/core/log'), logError: jest.fn() }));
const service = jest.mocked(AjaxService);
startWorkers(root);

const NOW = Date.parse('2024-05-02T09:00:00.000Z');
const getMessages = () => store.getState().messages.items as StoredMessage[];
const getUploads = () => store.getState().files.uploading;
const file = { uri: 'data:text/plain;base64,YQ==', name: 'a.txt', type: 'text/plain', size: 0, sizeBytes: 7 };

/** The service takes its time over the message, and the clock moves on by it. */
const answerAfter = (ms: number) =>
  service.mockImplementationOnce(async () => {
    jest.setSystemTime(Date.now() + ms);
    return { data: { data: { id: `m${service.mock.calls.length}` } } };
  });

/** How far ahead of the clock the message is dated. */
async function getOffset(fragment: MessageFragment = { chat: 'c1', type: 'text', text: 'Hi' }) {
  const now = Date.now();
  const sending = sendMessage(fragment).catch(() => undefined);
  const offset = Date.parse(getMessages()[0]?.created_at ?? '') - now;
  await sending;
  return offset;
}

beforeEach(() => {
  jest.useFakeTimers({ now: NOW, doNotFake: ['queueMicrotask', 'nextTick'] });
  service.mockReset();
  store.dispatch({ type: 'RESET_STORE' });
  store.dispatch({ type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user: { id: 'me' } } });
});
afterEach(() => jest.useRealTimers());

it('dates a message ahead by the time that the last one took', async () => {
  answerAfter(1200);
  expect(await getOffset()).toBe(200);
  answerAfter(80);
  expect(await getOffset()).toBe(500);
  service.mockRejectedValueOnce(new Error('offline'));
  expect(await getOffset()).toBe(80);
  answerAfter(300);
  await sendMessage({ chat: 'c1', files: [file] });
  answerAfter(80);
  expect(await getOffset()).toBe(80);
});

it('shows a message at once, as written by the user, until the service has it', async () => {
  answerAfter(50);
  const sending = sendMessage({ chat: 'c1', id: 'x', author: 'ann', text: 'Hi', plenor_files: ['f1'] });
  expect(getMessages()).toMatchObject([
    { id: expect.stringMatching(/^temp-/), author: 'me', seen_by: ['me'], attachments: [{ id: 'f1' }] },
  ]);
  expect(await sending).toEqual({ id: 'm1' });
  expect(getMessages()).toMatchObject([{ id: 'm1', text: 'Hi' }]);
});

it('keeps the files of a failed message for another try', async () => {
  service.mockRejectedValueOnce(new Error('offline'));
  const sending = sendMessage({ chat: 'c1', files: [file, file] });
  expect(getMessages()).toEqual([]);
  expect(getUploads()).toMatchObject([
    { name: 'a.txt', size: 7 },
    { name: 'a.txt', size: 7 },
  ]);
  await expect(sending).rejects.toThrow('offline');
  expect(getUploads()).toEqual([]);
  const failed = getMessages()[0]!;
  expect(failed).toMatchObject({ error: true, files: [file, file] });

  answerAfter(50);
  const again = sendMessage(failed.fragment!);
  await rejectMessage(failed.id);
  await again;
  expect(getMessages()).toEqual([]); // the service's copy comes over the socket
  expect(getUploads().map(({ progress }) => progress)).toEqual([1, 1]);
});

it.each([
  ['looks first for one that may have arrived', 0, ['post', 'get', 'post']],
  ['sends one at once that was refused', 403, ['post', 'post']],
])('%s, and sends it once for two taps', async (_case, status, methods) => {
  service.mockRejectedValueOnce(new RequestError('No', { status }));
  await sendMessage({ chat: 'c1', type: 'text', text: 'Hi' }).catch(() => undefined);
  const { id } = getMessages()[0]!;
  service.mockImplementation(async ({ method }) => ({
    data: method === 'get' ? { messages: [] } : { data: { id: 'm1' } },
  }));
  await Promise.all([sendAgain(id), sendAgain(id)]);
  expect(service.mock.calls.map(([{ method }]) => method)).toEqual(methods);
  expect(getMessages()).toMatchObject([{ id: 'm1', text: 'Hi' }]);
});
