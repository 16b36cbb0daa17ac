import { startTransition, useEffect, useEffectEvent, useRef, useState } from 'react';
import { search, type SearchResultKind, type SearchResultPage } from '@/api/search';
import { removeDupes } from '@/core/utils';
import { NO_ITEMS } from '@/domain/list_selector';

const PAGE_SIZE = 15;
const NOTHING: SearchResultPage = {};

export type SearchStatus = 'resting' | 'loading' | 'failed';

/** What has been found so far, and for what. */
interface Found {
  term: string;
  kind: SearchResultKind;
  result: SearchResultPage;
  status: SearchStatus;
}

/** The hits for a term and a kind, page by page. Only the answer to what was asked last counts. */
export function useSearch(term: string, kind: SearchResultKind) {
  const [found, setFound] = useState<Found>();
  const isFound = !!term && found?.term === term && found.kind === kind;
  const result = isFound ? found.result : NOTHING;
  const status = isFound ? found.status : term ? 'loading' : 'resting';

  const newest = useRef(0);
  const ask = (held: SearchResultPage) => {
    newest.current += 1;
    const request = newest.current;
    const results = held.results ?? NO_ITEMS;
    const take = (page: SearchResultPage) => {
      if (request !== newest.current) return;
      const all = removeDupes([...results, ...(page.results ?? [])]);
      const next = page.error ? held : { ...page, results: all };
      // The rows take long to draw, and the user may be typing.
      startTransition(() =>
        setFound({ term, kind, result: next, status: page.error ? 'failed' : 'resting' }),
      );
    };
    // The first page goes without an offset.
    const query = { term, type: kind, offset: results.length || undefined, limit: PAGE_SIZE };
    search(query).then(take, (error) => take({ error }));
  };
  const begin = useEffectEvent(() => ask(NOTHING));
  useEffect(() => {
    if (term) begin();
    return () => {
      newest.current += 1;
    };
  }, [term, kind]);

  const goOn = () => {
    setFound({ term, kind, result, status: 'loading' });
    ask(result);
  };
  return {
    result,
    status,
    loadMore: () => {
      // A list says more than once that its end is near.
      if (result.hasMore && status === 'resting') goOn();
    },
    tryAgain: goOn,
  };
}
