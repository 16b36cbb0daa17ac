import { createFrameOrder } from './frame_order';

const toFrames = (types: string) => types.split(' ').map((type) => ({ type }));

function follow() {
  const heard: string[] = [];
  const order = createFrameOrder(({ type }) => heard.push(type) > 0);
  /** The socket brings a frame every 100 ms. */
  const live = (types: string) => {
    for (const frame of toFrames(types)) {
      jest.advanceTimersByTime(100);
      order.receive(frame);
    }
  };
  return { ...order, live, heard: () => heard.join(' ') };
}

beforeEach(() => void jest.useFakeTimers({ now: 100_000 }));

it.each([
  ['what came before the break again', 'a b', 'a b c', '', 'a b c'],
  ['a change made, undone and made again', 'on', 'on off on', '', 'on off on'],
  ['what arrives meanwhile too', 'a', 'a b c', 'c d', 'a b c d'],
  ['the end of a change that was undone meanwhile', 'a', 'a on off', 'on', 'a on off on'],
  ['what happened at one moment in another order', 'a b', 'b a c d', 'd c e', 'a b c d e'],
  ['signals that are not kept for later', 'a typing b', 'a b c d', 'c typing d e', 'a typing b c d typing e'],
])('hands on each frame once when a catch-up brings %s', (_case, before, brought, meanwhile, heard) => {
  const order = follow();
  order.live(before);
  const catchUp = order.startCatchUp(Date.now() - 3000);
  if (meanwhile) order.live(meanwhile);
  catchUp.bring(toFrames(brought));
  catchUp.end();
  expect(order.heard()).toBe(heard);
});

it('lets newer frames pass while the missed ones can’t be had', () => {
  const order = follow();
  const catchUp = order.startCatchUp(Date.now());
  order.live('b');
  expect(order.heard()).toBe('');
  catchUp.letPass();
  order.live('c');
  expect(order.heard()).toBe('b c');
  catchUp.bring(toFrames('a b c'));
  expect(catchUp.end()).toBe(true);
  expect(order.heard()).toBe('b c a');
});

it('knows what happened since the start of the catch-up only', () => {
  const order = follow();
  order.live('on');
  order.startCatchUp(Date.now()).bring(toFrames('off on'));
  expect(order.heard()).toBe('on off on');
});

it('goes on with what a former catch-up had still to bring', () => {
  const order = follow();
  const first = order.startCatchUp(Date.now());
  order.live('c');
  first.bring(toFrames('a'));
  const second = order.startCatchUp(Date.now());
  expect(second.fromMs).toBe(first.fromMs);
  first.bring(toFrames('b'));
  first.end();
  second.bring(toFrames('a b c'));
  second.end();
  expect(order.heard()).toBe('a b c');
});

it('removes a record again that a catch-up has brought anew, and repeats nothing else', () => {
  const order = follow();
  const tell = (type: string, id: string) => ({ type, payload: { id } });
  const added = tell('task_added', 't1');
  const since = [tell('task_edited', 't1'), tell('task_removed', 't1'), tell('task_removed', 't2')];
  order.receive(added);
  jest.setSystemTime(3_700_000); // the clock is put forward: what came before seems to be long ago
  since.forEach(order.receive);
  const catchUp = order.startCatchUp(0);
  catchUp.bring([added, ...since]);
  expect(catchUp.end()).toBe(true); // what was edited has to be read again
  expect(order.heard()).toBe('task_added task_edited task_removed task_removed task_added task_removed');
});
