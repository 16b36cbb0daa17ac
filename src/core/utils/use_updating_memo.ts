import { useEffect, useEffectEvent, useMemo, useState, type DependencyList } from 'react';

const UPDATE_EVERY_MS = 30_000;

// One clock for all values: they change together, and none runs while nothing shows.
const listeners = new Set<() => void>();
let clock: ReturnType<typeof setInterval> | undefined;

function onTick(listener: () => void) {
  listeners.add(listener);
  clock ??= setInterval(() => [...listeners].forEach((update) => update()), UPDATE_EVERY_MS);
  return () => {
    listeners.delete(listener);
    if (listeners.size) return;
    clearInterval(clock);
    clock = undefined;
  };
}

/**
 * Like `useMemo`, and worked out again as time passes. The component redraws only when the value differs, so
 * give a text or a record of the store rather than a new object.
 */
export function useUpdatingMemo<Value>(calculate: () => Value, deps: DependencyList): Value {
  const [update, setUpdate] = useState(0);
  // The callers name what `calculate` depends on, as with `useMemo`.
  // eslint-disable-next-line react-hooks/exhaustive-deps, react-hooks/use-memo
  const value = useMemo(calculate, [...deps, update]);
  const check = useEffectEvent(() => {
    if (!Object.is(calculate(), value)) setUpdate((count) => count + 1);
  });
  useEffect(() => onTick(() => check()), []);
  return value;
}
