import type { QueryClient } from '@tanstack/react-query';

/** The first part of each key whose records belong into the one list of their resource. */
export const NORMALIZE_QUERY_KEY = 'normalize';

/** A resource's name; for a query of some of its records also what the query asks for. */
export type KeyParts = readonly [resource: string, ...parameters: unknown[]];

export const getListKey = ([resource]: KeyParts) => [NORMALIZE_QUERY_KEY, resource] as const;

export interface Item {
  id: string;
  /** the list keeps removed records of some kinds */
  removed?: boolean;
}

export type Items<Record extends Item> = readonly Record[];

let drops = 0;

/** How often the lists were dropped, for another team or account: what was begun before has no place in the new ones. */
export const countDrops = () => drops;
export const noteDrop = () => void (drops += 1);

/**
 * Changes a resource's list. What an event or a tap has begun before any fetch isn't the whole list: it stays marked
 * as invalid, so that its first reader still fetches it.
 */
export function editList<Record extends Item>(
  client: QueryClient,
  keyParts: KeyParts,
  edit: (items: Items<Record> | undefined) => Items<Record>,
): void {
  const queryKey = getListKey(keyParts);
  const state = client.getQueryState(queryKey);
  const isWhole = state?.data !== undefined && !state.isInvalidated;
  client.setQueryData<Items<Record>>(queryKey, edit);
  if (!isWhole) client.getQueryCache().find({ queryKey })?.invalidate();
}
