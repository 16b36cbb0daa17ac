import { legacy_createStore as createStore } from 'redux';

import { notifyInBursts } from '@/store/notify_in_bursts';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

function listen() {
  const store = createStore(
    (state = 0, action: { type: string; to?: number }) => action.to ?? state,
    notifyInBursts,
  );
  const heard: unknown[] = [];
  store.subscribe(() => heard.push(store.getState()));
  return { heard, set: (to?: number) => store.dispatch({ type: 'SET', to }) };
}

it('tells of a burst once, when it has been quiet for 50 ms', () => {
  const { heard, set } = listen();
  set(1);
  jest.advanceTimersByTime(40);
  set(2);
  jest.advanceTimersByTime(49);
  expect(heard).toEqual([]);
  jest.advanceTimersByTime(1);
  expect(heard).toEqual([2]);
});

it('tells of an endless stream every 100 ms', () => {
  const { heard, set } = listen();
  for (let step = 1; step <= 21; step += 1) {
    set(step);
    jest.advanceTimersByTime(10);
  }
  expect(heard).toEqual([10, 20]);
});

it('says nothing when nothing has changed', () => {
  const { heard, set } = listen();
  set();
  jest.advanceTimersByTime(200);
  expect(heard).toEqual([]);
});
