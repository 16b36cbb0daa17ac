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

type Edit = (items: Items<any> | undefined) => Items<any>;

/** Answers that are on their way, with what events have changed since they were asked for. */
const awaited = new Set<{ resource: string; newer: Edit[] }>();

/** Fetches records of a resource. The answer may have left the service before changes that have come meanwhile. */
export async function fetchCurrent<Record extends Item>(
  [resource, ...parameters]: KeyParts,
  fetchItems: () => Promise<Items<Record>>,
): Promise<Items<Record>> {
  const answer = { resource, newer: [] as Edit[] };
  awaited.add(answer);
  try {
    const items = await fetchItems();
    const current: Items<Record> = answer.newer.reduce((list, edit) => edit(list), items);
    if (!parameters.length) return current;
    // Whatever is new stands in the resource's list already, and may be none of those that the query asks for.
    const ids = new Set(items.map(({ id }) => id));
    return current.filter(({ id }) => ids.has(id));
  } finally {
    awaited.delete(answer);
  }
}

/** What events have told while changes of the user's are on their way. */
let told: { resource: string; edit: Edit }[] = [];

/** Call what comes back for what the items would be by now if only the events since then had changed them. */
export function followEvents<Record extends Item>([resource]: KeyParts, items: Items<Record>) {
  const start = told.length;
  const ids = new Set(items.map(({ id }) => id));
  return () =>
    told
      .slice(start)
      .filter((event) => event.resource === resource)
      .reduce<Items<Record>>((list, { edit }) => edit(list), items)
      .filter(({ id }) => ids.has(id));
}

/** Changes a resource's list as an event says. The edit must do the same when it is applied twice. */
export function applyEvent<Record extends Item>(
  client: QueryClient,
  keyParts: KeyParts,
  edit: (items: Items<Record> | undefined) => Items<Record>,
): void {
  const [resource] = keyParts;
  for (const answer of awaited) if (answer.resource === resource) answer.newer.push(edit);
  if (client.isMutating()) told.push({ resource, edit });
  else told = [];
  editList(client, keyParts, edit);
}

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
