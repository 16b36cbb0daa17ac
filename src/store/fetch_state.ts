import { changeRecords } from '@/store/record_list';
import type { Id, StoreMarks } from '@/store/records';
import type { FetchState } from '@/store/shapes';

// How far the fetch of a list has come. A query that was never made reads as false, and one that failed as
// fetched, so that a screen doesn't ask for it over and over.

type FetchInfo = object | null | undefined;

const makeReader = (flag: keyof FetchState) => {
  const read = (fetchInfo: FetchInfo, group: string, id: Id | null | undefined): boolean =>
    !!(fetchInfo as any)?.[group]?.[id ?? '']?.[flag];
  return () => read;
};

export const makeGetFetchedState = makeReader('fetched');
export const makeGetLoadingState = makeReader('loading');
export const makeGetErrorState = makeReader('error');
export const makeGetHasMore = makeReader('hasMore');
export const makeGetHasBefore = makeReader('hasBefore');
export const makeGetHasAfter = makeReader('hasAfter');

// For groups that are one query, without ids

const makeReaderWithoutId = (flag: keyof FetchState) => {
  const read = (fetchInfo: FetchInfo, group: string): boolean => !!(fetchInfo as any)?.[group]?.[flag];
  return () => read;
};

export const makeGetFetchedStateWithoutId = makeReaderWithoutId('fetched');
export const makeGetLoadingStateWithoutId = makeReaderWithoutId('loading');
export const makeGetErrorStateWithoutId = makeReaderWithoutId('error');
export const makeGetHasMoreWithoutId = makeReaderWithoutId('hasMore');

/**
 * The store's state with every failed fetch forgotten: once the connection is back, screens may ask again, for lists
 * and for single records. What has not failed stays the same object.
 */
export function forgetFailedFetches<State extends object>(state: State): State {
  const slices = Object.entries(state).map(([key, slice]) => {
    const fetchInfo = forgetIn(slice.fetchInfo);
    const items = slice.items && changeRecords(slice.items, wantAgain);
    const isSame = fetchInfo === slice.fetchInfo && items === slice.items;
    const changed = isSame ? slice : { ...slice, fetchInfo, items };
    return [key, changed.fetched ? forgetIn(changed) : changed]; // a slice of one list may be its own fetch state
  });
  return Object.fromEntries(slices);
}

/** A message that could not be sent is the user's to send again. */
const wantAgain = (record: StoreMarks & { fragment?: unknown }) =>
  record.error && !record.refused && !record.removed && !record.fragment
    ? { ...record, shouldRefetch: true }
    : record;

function forgetIn(node: any): any {
  if (typeof node !== 'object' || node === null) return node;
  if ('fetched' in node) return node.error ? { ...node, fetched: false, error: false } : node;
  let changed = node;
  for (const [key, child] of Object.entries(node)) {
    const next = forgetIn(child);
    if (next !== child) changed = { ...changed, [key]: next };
  }
  return changed;
}

/** The same fetch states, none of them fetched: whoever shows a list asks for it again. */
export function markUnfetched(node: any): any {
  if (!node || typeof node !== 'object') return node;
  const { since: _since, ...state } = node; // messages may be missing from then on too
  return Object.fromEntries(
    Object.entries(state).map(([key, value]) => [key, key === 'fetched' ? false : markUnfetched(value)]),
  );
}
