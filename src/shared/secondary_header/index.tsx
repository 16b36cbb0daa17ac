import {
  useContext,
  useImperativeHandle,
  useState,
  type ComponentProps,
  type ReactNode,
  type Ref,
} from 'react';
import { Pressable, ScrollView, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import type { SharedValue } from 'react-native-reanimated';
import { SECONDARY_HEADER_HEIGHT } from '@/core/constants';
import { useTheme, type Theme } from '@/core/theme';
import { ShownIdContext } from '@/navigation/shown_component';
import { CloseIcon, FilterIcon } from '@/ui/icon';
import { IconButton } from '@/ui/icon_button';
import { useFocusBack } from '@/ui/use_focus_back';
import { useOnBack } from '@/ui/use_on_back';
import { useStyled } from '@/ui/use_styled';
import { Faces } from './faces';
import { AnimatedSecondaryHeader } from './hide_on_scroll';
import { Search } from './search';

export interface SecondaryHeaderHandle {
  /** opens or closes the filter panel; the search stays as it is */
  toggleFilter: () => void;
}

export interface SecondaryHeaderProps {
  ref?: Ref<SecondaryHeaderHandle>;
  /** takes its place in the layout; otherwise it floats, and the screen leaves `SECONDARY_HEADER_HEIGHT` free */
  isStatic?: boolean;
  /** the list's scroll position, which a `List` hands out; with it, the bar hides while the list scrolls down */
  scrollY?: SharedValue<number> | null;
  accessoryLeft?: ReactNode;
  users?: ComponentProps<typeof Faces>['users'];
  searchPlaceholder?: string;
  /** called with every change of the text; without it there is no search */
  onSearchTermChange?: (term: string) => void;
  /** shows the word "Search" beside its icon */
  searchLabelEnabled?: boolean;
  /** the content of the filter panel; without it there is no filter */
  filterElement?: ReactNode;
  /** the panel covers what stands below the bar, or no longer */
  onFilterToggle?: (isOpen: boolean) => void;
  hasAppliedFilters?: boolean;
  onFilterReset?: () => void;
  /** further controls, after the filter */
  utils?: readonly ReactNode[];
  /** controls at the right end */
  children?: ReactNode;
  /** the last of them is an icon without a frame, which then stands below those of the top bar */
  endsWithIcon?: boolean;
}

const makeStyles = (theme: Theme) => {
  const line = {
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: theme['border-basic-color-5'],
    backgroundColor: theme['background-basic-color-1'],
  };
  return StyleSheet.create({
    // What slides out of it is cut off, so as not to cover the top bar.
    place: { zIndex: 10, height: SECONDARY_HEADER_HEIGHT, overflow: 'hidden', pointerEvents: 'box-none' },
    floating: { position: 'absolute', top: 0, left: 0, right: 0 },
    // It grows with the panel, down to the screen's tabs: Android lets nobody scroll what lies outside its parents.
    open: { height: 'auto', bottom: 0 },
    bar: {
      ...line,
      height: SECONDARY_HEADER_HEIGHT,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 8,
      paddingHorizontal: 16,
    },
    left: { flex: 1, minWidth: 0, flexDirection: 'row', alignItems: 'center' },
    right: { flexDirection: 'row', alignItems: 'center' },
    // The icons stand in line with the text of the list below.
    first: { marginLeft: -13.5 },
    last: { marginRight: -12 },
    divider: { width: 1, height: 14, opacity: 0.5, backgroundColor: theme['text-hint-color'] },
    text: { fontSize: 15, color: theme['text-basic-color'] },
    clear: { height: 44, justifyContent: 'center', paddingRight: 10 },
    clearText: { fontSize: 15, fontWeight: '500', color: theme['text-warning-color'] },
    panel: { position: 'absolute', top: SECONDARY_HEADER_HEIGHT, left: 0, right: 0, bottom: 0 },
    backdrop: { ...StyleSheet.absoluteFill, backgroundColor: theme['backdrop-color'] },
    filter: { ...line, flexGrow: 0 },
  });
};

/** The bar under the top bar of a list: its search, its filter panel, and what else the screen puts there. */
export function SecondaryHeader({
  ref,
  isStatic,
  scrollY,
  accessoryLeft,
  users,
  searchPlaceholder,
  onSearchTermChange,
  searchLabelEnabled,
  filterElement,
  onFilterToggle,
  hasAppliedFilters,
  onFilterReset,
  utils = [],
  children,
  endsWithIcon,
}: SecondaryHeaderProps) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  const [panelOpen, setPanelOpen] = useState(false);
  const [searchText, setSearchText] = useState<string | null>(null);
  const searching = searchText !== null && !panelOpen;

  const openPanel = (isOpen: boolean) => {
    setPanelOpen(isOpen);
    onFilterToggle?.(isOpen);
  };
  useImperativeHandle(ref, () => ({ toggleFilter: () => openPanel(!panelOpen) }));

  const search = (text: string | null) => {
    setSearchText(text);
    if ((text ?? '') !== (searchText ?? '')) onSearchTermChange?.(text ?? '');
  };
  const pressFilter = () => {
    setSearchText(null);
    onSearchTermChange?.('');
    openPanel(!panelOpen);
  };

  const screenId = useContext(ShownIdContext);
  useOnBack(panelOpen || searching ? screenId : undefined, () => {
    if (panelOpen) openPanel(false);
    else search(null);
    return true;
  });

  const startsWithIcon = !accessoryLeft && !searching && (panelOpen || !users);
  const divider = <View style={styles.divider} />;
  const bar = (
    <View style={styles.bar}>
      <View style={[styles.left, startsWithIcon && styles.first]}>
        {accessoryLeft}
        {!panelOpen && users && <Faces users={users} />}
        {!panelOpen && onSearchTermChange && (
          <Search
            text={searchText}
            onChange={search}
            placeholder={searchPlaceholder}
            labelEnabled={searchLabelEnabled}
          />
        )}
        {!searching && filterElement && (
          <>
            {!panelOpen && onSearchTermChange && divider}
            <IconButton
              label={panelOpen ? 'Close filter' : 'Filter'}
              aria-expanded={panelOpen}
              onPress={pressFilter}
            >
              {panelOpen ? (
                <CloseIcon size={17} />
              ) : (
                <FilterIcon size={17} color={hasAppliedFilters ? theme['text-warning-color'] : undefined} />
              )}
            </IconButton>
            {!panelOpen && hasAppliedFilters && (
              <Pressable role="button" onPress={onFilterReset} style={styles.clear}>
                <Text style={styles.clearText}>Clear</Text>
              </Pressable>
            )}
          </>
        )}
        {panelOpen && <Text style={styles.text}> Filter by:</Text>}
        {!searching &&
          !panelOpen &&
          utils.map((control, index) => (
            <View key={index} style={styles.right}>
              {divider}
              {control}
            </View>
          ))}
      </View>
      <View style={[styles.right, endsWithIcon && styles.last]}>{children}</View>
    </View>
  );
  return (
    <View style={[styles.place, !isStatic && styles.floating, panelOpen && styles.open]}>
      {scrollY ? <AnimatedSecondaryHeader scrollY={scrollY}>{bar}</AnimatedSecondaryHeader> : bar}
      {panelOpen && <FilterPanel onClose={pressFilter}>{filterElement}</FilterPanel>}
    </View>
  );
}

function FilterPanel({ onClose, children }: { onClose: () => void; children: ReactNode }) {
  const styles = useStyled(makeStyles);
  const { height } = useWindowDimensions();
  useFocusBack();
  return (
    <View style={styles.panel}>
      {/* The bar above has a button for it. */}
      <Pressable aria-hidden tabIndex={-1} onPress={onClose} style={styles.backdrop} />
      <ScrollView keyboardShouldPersistTaps="handled" style={[styles.filter, { maxHeight: height * 0.7 }]}>
        {children}
      </ScrollView>
    </View>
  );
}
