import { useCallback, useEffect, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { SharedValue } from 'react-native-reanimated';
import { useSelector } from 'react-redux';
import { SECONDARY_HEADER_HEIGHT } from '@/core/constants';
import { docSingle } from '@/navigation/layouts';
import { push } from '@/navigation/openers';
import { DocsList } from '@/shared/docs/docs_list';
import { fetchDocs } from '@/domain/docs/actions';
import { makeGetActiveProjectDocs } from '@/domain/docs/selectors';
import { NO_ITEMS } from '@/domain/list_selector';
import { useCurrentUserId } from '@/domain/users/hooks';
import { RegisteredComponent } from '@/navigation/shown_component';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import type { ListProgress } from '@/store/shapes';
import { NoEntries } from '@/ui/no_entries';
import { SecondaryHeader } from '@/shared/secondary_header';

const getDocs = makeGetActiveProjectDocs();

/** The user's own docs. */
export function PersonalDocsScreen({ componentId }: { componentId: string }) {
  const userId = useCurrentUserId();
  const docs = useSelector((state: RootState) => getDocs(state.docs.items, null, NO_ITEMS, userId));
  const progress = useFreshDocs();
  const [term, setTerm] = useState('');
  const [scrollY, setScrollY] = useState<SharedValue<number>>();
  const follow = useCallback((list: { scrollY: SharedValue<number> }) => setScrollY(list.scrollY), []);

  const found = useMemo(() => {
    const wanted = term.toLowerCase();
    return wanted ? docs.filter(({ name }) => name?.toLowerCase().includes(wanted)) : docs;
  }, [docs, term]);
  const open = (docId: Id) => void push(componentId, docSingle({ docId })).catch(() => undefined); // the screen has closed
  const nothing = term
    ? 'No note has this in its name.'
    : 'Notes are for you alone. Write the first one with the plus above.';

  return (
    <View style={styles.screen}>
      <SecondaryHeader endsWithIcon scrollY={scrollY} searchLabelEnabled onSearchTermChange={setTerm}>
        <RegisteredComponent name="zidorizu.parts.DocsHeaderButton" props={{ onSuccess: open }} />
      </SecondaryHeader>
      <DocsList
        items={found}
        progress={progress}
        what="notes"
        empty={<NoEntries regularFontSize text={nothing} />}
        headerHeight={SECONDARY_HEADER_HEIGHT}
        onMount={follow}
        onItemPress={open}
      />
    </View>
  );
}

/** Asks for the docs each time that they are shown. */
function useFreshDocs(): ListProgress {
  const [status, setStatus] = useState<ListProgress['status']>('loading');
  const [attempt, setAttempt] = useState(0);
  useEffect(() => {
    fetchDocs({ accessType: 'personal' }).then(
      () => setStatus('loaded'),
      () => setStatus('failed'),
    );
  }, [attempt]);
  const tryAgain = () => {
    setStatus('loading');
    setAttempt(attempt + 1);
  };
  return { status, tryAgain };
}

const styles = StyleSheet.create({ screen: { flex: 1 } });
