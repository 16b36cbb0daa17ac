import {
  focusManager,
  onlineManager,
  type Query,
  QueryCache,
  QueryClient,
  QueryClientProvider,
  replaceEqualDeep,
} from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { removeDupes } from '@/core/utils';
import { appState } from '@/platform/app_state';
import { network } from '@/platform/network';
import { editList, type Item, type Items, type KeyParts, noteDrop, NORMALIZE_QUERY_KEY } from './lists';

declare module '@tanstack/react-query' {
  interface Register {
    queryMeta: {
      /** how the answer's records go into the list, in place of `defaultMerge` */
      cacheMerge?: (held: any, fresh: any) => Items<any>;
      [field: string]: unknown;
    };
  }
}

/** What the list holds stays as it is: changes reach it from elsewhere, and may be newer than the answer. */
export const defaultMerge = <Record extends Item>(
  held: Items<Record> | undefined,
  fresh: Items<Record>,
): Items<Record> => removeDupes([...(held ?? []), ...fresh]);

/** Every record stands in the one list of its resource; a query keeps only what else its answer says. */
function takeIn(answer: any, { queryKey, meta }: Query<any, any, any, any>) {
  const [root, resource, ...parameters] = queryKey;
  if (root !== NORMALIZE_QUERY_KEY || parameters.length === 0) return;
  const isList = Array.isArray(answer);
  const { items = [], ...others } = isList ? { items: answer } : answer;
  const merge = meta?.cacheMerge ?? defaultMerge;
  editList(queryClient, [resource] as KeyParts, (held) => merge(held, items));
  queryClient.setQueryData(queryKey, isList ? [] : others);
}

/** The one cache of the app. */
export const queryClient = new QueryClient({ queryCache: new QueryCache({ onSuccess: takeIn }) });

/**
 * Whatever is the same after a change stays the same object, or every row would be drawn anew. By itself the library
 * compares place by place, and finds nothing to keep once a record has come in front.
 */
function keepSame(old: unknown, fresh: unknown): unknown {
  if (!Array.isArray(old) || !Array.isArray(fresh)) return fresh;
  const held = new Map(old.map((item) => [item?.id, item]));
  const items = fresh.map((item) => {
    const known = held.get(item?.id);
    return known && known !== item ? replaceEqualDeep(known, item) : item;
  });
  const isSame = old.length === items.length && items.every((item, place) => item === old[place]);
  return isSame ? old : items;
}

queryClient.setQueryDefaults([NORMALIZE_QUERY_KEY], { structuralSharing: keepSame });

// By itself the library knows only a browser's events.
focusManager.setEventListener((setFocused) => appState.subscribe((state) => setFocused(state === 'active')));
onlineManager.setEventListener((setOnline) =>
  network.subscribe(({ isConnected }) => setOnline(isConnected !== false)),
);

export default function Provider({ children }: { children: ReactNode }) {
  return <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>;
}

export function clearQueryCache(): void {
  noteDrop();
  // Whoever still reads an entry has to hear that it is empty before the entry goes.
  for (const query of queryClient.getQueryCache().getAll()) query.reset();
  queryClient.clear();
}
