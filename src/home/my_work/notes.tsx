import { useEffect, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { SharedValue } from 'react-native-reanimated';
import { useSelector } from 'react-redux';
import { SECONDARY_HEADER_HEIGHT } from '@/core/constants';
import { docSingle } from '@/core/layouts';
import { push } from '@/core/navigation';
import { DocsList } from '@/docs_files/docs_list';
import { fetchDocs } from '@/domain/docs/actions';
import { makeGetActiveProjectDocs } from '@/domain/docs/selectors';
import { NO_ITEMS } from '@/domain/list_selector';
import { useCurrentUserId } from '@/domain/users/hooks';
import { DocsHeaderButton } from '@/frame/top_bar/docs_header_button';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { NoEntries } from '@/ui/no_entries';
import { SecondaryHeader } from '@/ui/secondary_header';

const getDocs = makeGetActiveProjectDocs();

/** The user's own docs. */
export function PersonalDocsScreen({ componentId }: { componentId: string }) {
  const userId = useCurrentUserId();
  const docs = useSelector((state: RootState) => getDocs(state.docs.items, null, NO_ITEMS, userId));
  const isLoading = useFreshDocs() && !docs.length;
  const [term, setTerm] = useState('');
  const [scrollY, setScrollY] = useState<SharedValue<number>>();

  const found = useMemo(() => {
    const wanted = term.toLowerCase();
    return wanted ? docs.filter(({ name }) => name?.toLowerCase().includes(wanted)) : docs;
  }, [docs, term]);
  const open = (docId: Id) => void push(componentId, docSingle({ docId }));
  const isEmpty = !isLoading && !found.length;

  return (
    <View style={styles.screen}>
      <SecondaryHeader
        scrollY={isEmpty ? undefined : scrollY}
        searchLabelEnabled
        onSearchTermChange={setTerm}
      >
        <DocsHeaderButton onSuccess={open} />
      </SecondaryHeader>
      {isEmpty ? (
        <NoEntries
          regularFontSize
          text={
            term
              ? 'No note has this in its name.'
              : 'Notes are for you alone. Write the first one with the plus above.'
          }
        />
      ) : (
        <DocsList
          items={found}
          loading={isLoading}
          headerHeight={SECONDARY_HEADER_HEIGHT}
          onMount={(list) => setScrollY(list.scrollY)}
          onItemPress={open}
        />
      )}
    </View>
  );
}

/** Asks for the docs each time they are shown; true until the answer. */
function useFreshDocs(): boolean {
  const [isAsking, setAsking] = useState(true);
  useEffect(() => {
    fetchDocs({ accessType: 'personal' })
      .catch(() => {}) // an alert has said why
      .finally(() => setAsking(false));
  }, []);
  return isAsking;
}

const styles = StyleSheet.create({ screen: { flex: 1 } });
