import { useEffect, useRef, useState, type ReactNode } from 'react';
import { Platform, StyleSheet, View, type TextInput } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import type { SearchResultKind } from '@/api/search';
import type { Theme } from '@/core/theme';
import { debounce } from '@/core/utils';
import { openPathname } from '@/domain/path_navigator';
import { host } from '@/navigation';
import { dismissModal, mergeOptions, modalTopBar } from '@/navigation/openers';
import { KeyboardAvoidingContainer } from '@/ui/keyboard_avoiding_container';
import { SearchInput } from '@/ui/search_input';
import { KeptPlaces } from '@/ui/kept_places';
import { useScreenWidth } from '@/ui/narrow';
import { Tabs } from '@/ui/tabs';
import { useStyled } from '@/ui/use_styled';
import { useTopBarButton } from '@/ui/use_top_bar_button';
import { SearchResults } from './search_results';
import { useSearch } from './use_search';

const KINDS: readonly { id: SearchResultKind; label: string }[] = [
  { id: 'task', label: 'Tasks' },
  { id: 'project_message', label: 'Project Discussions' },
  { id: 'chat_message', label: 'Direct Messages' },
  { id: 'comment', label: 'Comments' },
  { id: 'subtask', label: 'Subtasks' },
  { id: 'file', label: 'Files' },
  { id: 'document', label: 'Docs' },
  { id: 'milestone', label: 'Milestones' },
];
const PLACEHOLDER = 'Search anything...';

/** iPhones have a place for it in their top bar. */
const IS_FIELD_IN_BAR = Platform.OS === 'ios';
const FIELD_DELAY_MS = 100;
const TYPING_PAUSE_MS = 500;

/** Searches the whole workspace for one kind of record at a time. */
export function SearchScreen({ componentId }: { componentId: string }) {
  const styles = useStyled(makeStyles);
  const width = useScreenWidth();
  const [term, setTerm] = useState('');
  const [kind, setKind] = useState<SearchResultKind>('task');
  const { result, status, loadMore, tryAgain } = useSearch(term, kind);
  useTopBarButton(componentId, 'dismiss', () => void dismissModal(componentId));
  useFieldInBar(componentId, setTerm);

  const open = (path: string) => {
    // A project opens beneath this screen.
    if (result.type === 'project_message') void dismissModal(componentId);
    void openPathname(path);
  };
  const results = (
    <SearchResults
      result={result}
      status={status}
      term={term}
      onLoadMore={loadMore}
      onTryAgain={tryAgain}
      onPress={open}
    />
  );
  return (
    <SafeAreaView edges={['bottom']} style={styles.screen}>
      <KeyboardAvoidingContainer>
        {!IS_FIELD_IN_BAR && <Field value={term} onChange={setTerm} />}
        <Tabs barWidth={width} onChange={(index) => setKind(KINDS[index]!.id)}>
          {KINDS.map(({ id, label }) => (
            <TabPage key={id} title={label}>
              {/* Something else may have been typed since a page was left: each begins at its best hits. */}
              <KeptPlaces page={id}>{results}</KeptPlaces>
            </TabPage>
          ))}
        </Tabs>
      </KeyboardAvoidingContainer>
    </SafeAreaView>
  );
}

const TabPage = ({ children }: { title: string; children: ReactNode }) => children;

function Field({ value, onChange }: { value: string; onChange: (value: string) => void }) {
  const styles = useStyled(makeStyles);
  const input = useRef<TextInput>(null);
  // Not by `autoFocus`: a browser would then scroll the field into view while the screen is still sliding in.
  useEffect(() => {
    (input.current as unknown as HTMLElement | null)?.focus({ preventScroll: true });
  }, []);
  return (
    <View style={styles.field}>
      <SearchInput ref={input} value={value} placeholder={PLACEHOLDER} onChangeText={onChange} />
    </View>
  );
}

function useFieldInBar(componentId: string, onChange: (text: string) => void) {
  useEffect(() => {
    if (!IS_FIELD_IN_BAR) return;
    const timer = setTimeout(() => {
      const searchBar = { visible: true, focus: true, placeholder: PLACEHOLDER };
      mergeOptions(componentId, { topBar: { ...modalTopBar(), title: { text: 'Search' }, searchBar } });
    }, FIELD_DELAY_MS);
    const change = debounce(onChange, TYPING_PAUSE_MS);
    const stop = host.on('searchChanged', (event) => {
      if (event.componentId === componentId) change(event.text);
    });
    return () => {
      clearTimeout(timer);
      stop();
    };
  }, [componentId, onChange]);
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    screen: { flex: 1, backgroundColor: theme['background-basic-color-1'] },
    field: { paddingHorizontal: 16, paddingTop: 12, paddingBottom: 4 },
  });
