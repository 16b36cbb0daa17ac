/**
 * The value without the change that led from `before` to `after`. What else has happened to it since stays, also
 * within the same record or list.
 */
export function takeBack<Value>(now: Value, before: Value, after: Value): Value;
export function takeBack(now: any, before: any, after: any): unknown {
  if (Object.is(before, after)) return now;
  if (Object.is(now, after)) return before;
  const all = [now, before, after];
  if (all.every(Array.isArray)) return takeBackInList(now, before, after);
  if (all.every(isPlain)) return takeBackInRecord(now, before, after);
  return now;
}

const isPlain = (value: unknown) =>
  typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === Object.prototype;

function takeBackInRecord(now: any, before: any, after: any) {
  const changed = { ...now };
  for (const key of Object.keys({ ...before, ...after })) {
    const value = takeBack(now[key], before[key], after[key]);
    if (value === undefined && !(key in before)) delete changed[key];
    else if (value !== now[key]) changed[key] = value;
  }
  return changed;
}

/** Lists hold records or bare ids. */
const getKey = (item: any) => item?.id ?? item;
const byKey = (items: unknown[]) => new Map(items.map((item) => [getKey(item), item]));

function takeBackInList(now: unknown[], before: unknown[], after: unknown[]) {
  const [old, made] = [byKey(before), byKey(after)];
  const items = now.flatMap((item) => {
    const key = getKey(item);
    if (!made.has(key)) return [item];
    return old.has(key) ? [takeBack(item, old.get(key), made.get(key))] : [];
  });
  const left = byKey(items);
  before.forEach((item, place) => {
    const key = getKey(item);
    if (!made.has(key) && !left.has(key)) items.splice(place, 0, item);
  });
  return items;
}
