import { root } from '@/frame/root_worker';
import { AjaxService } from '@/core/request';
import { createHub } from '@/realtime/events/hub';
import { startWorkers } from '@/store';
import { openDocPage, type DocBridgeMessage } from './doc_page';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
const service = jest.mocked(AjaxService);
startWorkers(root);

const id = 'd1';
let content = 'one';
/** Held back: answers that come when a test wants them. */
let answers: Promise<void> = Promise.resolve();
const hub = createHub([]);
const socket = {
  socketEmitter: hub,
  connectToRoom: jest.fn(),
  disconnectFromRoom: jest.fn(),
  emitEvent() {},
};
const tellStep = (changes: string, changes_id: string) =>
  hub.emit({ type: 'doc_change', payload: { id, changes, changes_id } });
const tellJoin = () => hub.emit({ type: 'room_joined', payload: { type: 'document', id } });

let told: DocBridgeMessage[];
const readTold = () =>
  told.map((message) => {
    const data = message.type === 'init' ? message.value : message.type === 'changes' && message.changes;
    return `${message.type} ${JSON.parse(decodeURIComponent(String(data)))}`;
  });

beforeEach(() => {
  jest.useFakeTimers();
  told = [];
  content = 'one';
  answers = Promise.resolve();
  service.mockReset().mockImplementation(async ({ method }) => {
    if (method === 'post') return { data: { success: true } };
    const data = { id, name: 'Doc', content, members: [] };
    await answers;
    return { data };
  });
});
afterEach(() => jest.useRealTimers());

const open = (onFailed = jest.fn()) =>
  openDocPage(id, {
    socket,
    theme: 'light',
    send: (message) => told.push(message),
    onFetched() {},
    onReady() {},
    onFailed,
  });
const settle = (ms = 0) => jest.advanceTimersByTimeAsync(ms);

it('begins with the fetched text, then hands on what others have written since', async () => {
  const page = open();
  await settle();
  page.load();
  tellStep('two', 's1');
  expect(readTold()).toEqual(['init one']);
  await settle(200);
  tellStep('three', 's2');
  hub.emit({ type: 'doc_change', payload: { id: 'd2', changes: 'elsewhere', changes_id: 's3' } });
  page.change('own');
  const [{ data }] = service.mock.calls.at(-1)!;
  tellStep('own', (data as any).changes_id);
  expect(readTold()).toEqual(['init one', 'changes two', 'changes three']);
  page.close();
  tellStep('late', 's4');
  expect(told).toHaveLength(3);
});

it('fetches again what was written while the answer was on its way', async () => {
  let answer = () => {};
  answers = new Promise((resolve) => (answer = resolve));
  const page = open();
  await settle();
  tellStep('more', 's1');
  content = 'one and more';
  answer();
  await settle();
  page.load();
  await settle(200);
  expect(readTold()).toEqual(['init one and more']);
  page.close();
});

it('shows after a break what was missed, and otherwise leaves the page alone', async () => {
  const page = open();
  await settle();
  page.load();
  await settle(200);
  tellJoin();
  await settle();
  expect(told).toHaveLength(1);
  content = 'two';
  tellJoin();
  await settle();
  expect(readTold()).toEqual(['init one', 'init two']);
  page.close();
});

it('says that the doc could not be fetched, and asks no further', async () => {
  service.mockRejectedValue({ status: 500 });
  const onFailed = jest.fn();
  const page = open(onFailed);
  await settle(5000);
  expect(onFailed).toHaveBeenCalledTimes(1);
  expect(service).toHaveBeenCalledTimes(1);
  page.close();
});
