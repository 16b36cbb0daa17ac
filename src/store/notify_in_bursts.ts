import type { StoreEnhancer } from 'redux';

export const QUIET_MS = 50;
const LONGEST_MS = 100;

/**
 * Listeners hear of a burst of changes once, when it has been quiet for a moment: a batch of events or a page of
 * records then redraws the screens one time. Under a steady stream of changes they don't wait for the quiet.
 */
export const notifyInBursts: StoreEnhancer = (createStore) => (reducer, initialState) => {
  const store = createStore(reducer, initialState);
  const listeners = new Set<{ call: () => void }>();
  let current = store.getState();
  let isWaiting = false;
  let firstChangeMs = 0;
  let lastChangeMs = 0;

  const waitOrNotify = () => {
    // Not by the device's clock: once that is set back, nobody would hear of anything for as long.
    const waitMs = Math.min(lastChangeMs + QUIET_MS, firstChangeMs + LONGEST_MS) - performance.now();
    if (waitMs > 0) {
      setTimeout(waitOrNotify, waitMs);
      return;
    }
    isWaiting = false;
    [...listeners].forEach(({ call }) => call());
  };

  store.subscribe(() => {
    if (store.getState() === current) return; // no slice answered
    current = store.getState();
    lastChangeMs = performance.now();
    if (isWaiting) return;
    isWaiting = true;
    firstChangeMs = lastChangeMs;
    setTimeout(waitOrNotify, QUIET_MS);
  });

  const subscribe = (call: () => void) => {
    const listener = { call }; // the same function may listen twice
    listeners.add(listener);
    return () => void listeners.delete(listener);
  };
  return { ...store, subscribe };
};
