import type { SearchResultPage } from '@/api/search';
import type { Id } from '@/store/records';
import { Failed } from '@/ui/failed';
import { List } from '@/ui/list';
import { NoEntries } from '@/ui/no_entries';
import { SearchResultItem } from './search_result_item';
import type { SearchStatus } from './use_search';

interface SearchResultsProps {
  result: SearchResultPage;
  status: SearchStatus;
  term: string;
  onLoadMore: () => void;
  onTryAgain: () => void;
  /** called with the web path of the hit */
  onPress: (path: string) => void;
}

/** Stands last when the next page could not be loaded. */
const FAILED = 'failed';

export function SearchResults({ result, status, term, onLoadMore, onTryAgain, onPress }: SearchResultsProps) {
  const { type, results } = result;
  const failed = <Failed text="The search did not get through." tryAgain={onTryAgain} />;
  if (type && results?.length)
    return (
      <List<{ id: Id }>
        hasSlowRows
        items={status === 'failed' ? [...results, { id: FAILED }] : results}
        onEndReached={onLoadMore}
        onEndReachedThreshold={0.1}
        renderItem={({ item }) =>
          item.id === FAILED ? failed : <SearchResultItem type={type} id={item.id} onPress={onPress} />
        }
      />
    );
  if (status === 'failed') return failed;
  if (status === 'loading') return <NoEntries text="Loading..." />;
  return <NoEntries text={term ? 'No results found.' : 'We’re ready to show you things ✨'} />;
}
