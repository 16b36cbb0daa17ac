import { keepPreviousData, useQuery, type UseQueryOptions, type UseQueryResult } from '@tanstack/react-query';
import { DEFAULT_LARGE_FETCH_LIMIT } from '@/core/constants';
import {
  countDrops,
  fetchCurrent,
  getListKey,
  type Item,
  type Items,
  type KeyParts,
  NORMALIZE_QUERY_KEY,
} from './lists';

export interface PageRequest {
  offset: number;
  limit: number;
}

export interface Page<Record> {
  items?: readonly Record[];
  hasMore?: boolean;
}

export type FetchPage<Record, Params> = (params: Params, page: PageRequest) => Promise<Page<Record>>;

type QueryOptions = Omit<UseQueryOptions<any>, 'queryKey' | 'queryFn' | 'select'>;

/** `select` is given the whole list of the resource. Keep the function the same while it selects the same. */
export interface ListOptions<Record extends Item, Data = Items<Record>> extends QueryOptions {
  select?: (items: Items<Record>) => Data;
}

/** The state of a query, with `data` from the resource's list. */
export interface ListResult<Data> extends Pick<
  UseQueryResult<unknown>,
  'error' | 'isLoading' | 'isFetched' | 'isFetching' | 'refetch'
> {
  data: Data | undefined;
}

/** Events keep the lists current, so each query is fetched once, and again only after a failure or on demand. */
const KEPT = {
  staleTime: Infinity,
  gcTime: Infinity,
  refetchOnMount: ({ state }: { state: { isInvalidated: boolean } }) => state.isInvalidated,
  // The calls tell the user of a failure, and once is enough.
  retry: false,
};

/** Asks for page after page; the answer is the last one's, with the records of all. */
export async function fetchAll<Record, Params>(fetchPage: FetchPage<Record, Params>, params: Params) {
  const start = countDrops();
  const items: Record[] = [];
  for (let offset = 0; ; offset += DEFAULT_LARGE_FETCH_LIMIT) {
    const page = await fetchPage(params, { offset, limit: DEFAULT_LARGE_FETCH_LIMIT });
    items.push(...(page.items ?? []));
    // An empty page that promises more would be asked for without end, and a team that was left isn't asked at all.
    if (!page.hasMore || !page.items?.length || countDrops() !== start) return { ...page, items };
  }
}

/** Watches the resource's list, and itself fetches nothing. */
function useList<Record extends Item, Data>(
  keyParts: KeyParts,
  queryFn: () => Promise<any>,
  select?: (items: Items<Record>) => Data,
): Data | undefined {
  return useQuery<Items<Record>, Error, Data>({
    ...KEPT,
    queryKey: getListKey(keyParts),
    // A list that is fetched as a whole is watched twice, and its query may run the function of either watcher.
    queryFn,
    enabled: false,
    select,
  }).data;
}

const toResult = <Data>(query: UseQueryResult<unknown>, data: Data | undefined): ListResult<Data> => ({
  data,
  error: query.error,
  isLoading: query.isLoading,
  isFetched: query.isFetched,
  refetch: query.refetch,
  // Only who asks for it is drawn again at each refetch.
  get isFetching() {
    return query.isFetching;
  },
});

/** All records, or with parameters all that the service gives for them; `data` is the resource's whole list. */
export function useFetchAllQuery<Record extends Item, Params, Data = Items<Record>>(
  keyParts: KeyParts,
  fetchPage: FetchPage<Record, Params>,
  params: Params,
  { select, ...options }: ListOptions<Record, Data> = {},
): ListResult<Data> {
  const queryFn = () => fetchCurrent(keyParts, async () => (await fetchAll(fetchPage, params)).items);
  const query = useQuery<any>({
    ...KEPT,
    ...options,
    queryKey: [NORMALIZE_QUERY_KEY, ...keyParts],
    queryFn,
  });
  return toResult(query, useList(keyParts, queryFn, select));
}

/** One page at a time. While the next one loads, `hasMore` stays that of the page before. */
export function usePaginatedFetchQuery<Record extends Item, Params, Data = Items<Record>>(
  keyParts: KeyParts,
  offset: number,
  limit: number,
  fetchPage: FetchPage<Record, Params>,
  params: Params,
  { select, ...options }: ListOptions<Record, Data> = {},
): ListResult<Data> & { hasMore: boolean } {
  const queryFn = async () => {
    let hasMore = false;
    const items = await fetchCurrent(keyParts, async () => {
      const page = await fetchPage(params, { offset, limit });
      hasMore = !!page.hasMore && !!page.items?.length;
      return page.items ?? [];
    });
    return { items, hasMore };
  };
  const query = useQuery<any>({
    ...KEPT,
    placeholderData: keepPreviousData,
    ...options,
    queryKey: [NORMALIZE_QUERY_KEY, ...keyParts, offset],
    queryFn,
  });
  const hasMore = !!query.data?.hasMore;
  return { ...toResult(query, useList(keyParts, queryFn, select)), hasMore };
}

/** Brings one record into the resource's list, where callers read it. */
export function useFetchSingleQuery<Record extends Item, Arg>(
  keyParts: KeyParts,
  fetchOne: (arg: Arg) => Promise<Record>,
  arg: Arg,
  options: QueryOptions = {},
): UseQueryResult<unknown> {
  return useQuery<any>({
    ...KEPT,
    ...options,
    queryKey: [NORMALIZE_QUERY_KEY, ...keyParts],
    queryFn: () => fetchCurrent(keyParts, async () => [await fetchOne(arg)]),
  });
}
