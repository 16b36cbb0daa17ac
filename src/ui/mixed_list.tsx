import { FlashList } from '@shopify/flash-list';
import { Children, cloneElement, isValidElement, type ReactElement, type ReactNode } from 'react';
import { Platform, StyleSheet, View, type ScrollViewProps } from 'react-native';
import { KeyboardAwareScrollView } from './keyboard_aware_scroll_view';
import { useSettled } from './use_settled';

/** For a scroller of one's own: `layout()` tells the list that its rows have moved. */
export { useFlashListContext } from '@shopify/flash-list';

interface MixedListProps<Item extends { key: string; type: string }> {
  /** the same list while nothing changes */
  items: readonly Item[];
  renderItem: (row: { item: Item }) => ReactElement | null;
  /** stands above the first row and scrolls with it */
  header?: ReactElement;
  /** stands in place of the rows when there are none */
  empty?: ReactElement;
  /** how far outside the window rows are drawn */
  drawDistance?: number;
  /** the same function each time; what it draws has the list in it as `children` */
  renderScroller?: (props: ScrollViewProps) => ReactElement;
}

/**
 * A long list of rows of several types. Rows out of sight are used again for others of their type. On phones the row
 * that is typed in stays above the keyboard.
 */
export const MixedList = <Item extends { key: string; type: string }>({
  items,
  renderItem,
  header,
  empty,
  drawDistance,
  renderScroller,
}: MixedListProps<Item>) => (
  <View style={styles.list}>
    <FlashList
      data={useSettled(items)}
      keyExtractor={({ key }) => key}
      getItemType={({ type }) => type}
      renderItem={renderItem}
      ListHeaderComponent={header}
      ListEmptyComponent={empty}
      drawDistance={drawDistance}
      renderScrollComponent={(renderScroller ?? KeyboardAwareScrollView) as never}
      keyboardShouldPersistTaps="handled"
      maintainVisibleContentPosition={PLAIN_SCROLLING}
      overrideProps={FILL_AT_ONCE}
      contentContainerStyle={styles.content}
    />
  </View>
);

// By itself the list follows the row at its top, which may just be moving far away.
const PLAIN_SCROLLING = { disabled: true };

/** By itself the list fills the screen two rows at a time, and measures the whole page after each step. */
export const FILL_AT_ONCE = { initialDrawBatchSize: 20 };

interface DrawnRows {
  data: readonly { key: string }[];
  /** by React key */
  renderStack: ReadonlyMap<string, { index: number }>;
}

/**
 * The list uses a row that has left the window for any other, and leaves it where it stands in the page. Phones read by
 * the place on the screen, but a browser's Tab key and screen readers by the place in the page: there each row is its
 * own, in its order. `content`: the children of the list's scroller.
 */
export function sortInPage(content: ReactNode) {
  if (Platform.OS !== 'web') return content;
  return Children.map(content, (part) => {
    if (!isValidElement<DrawnRows>(part) || !part.props.renderStack) return part;
    const { data, renderStack } = part.props;
    const drawn = [...renderStack.values()].sort((a, b) => a.index - b.index);
    // It may not have heard yet of rows that are gone.
    const entries = drawn.flatMap((row) => (data[row.index] ? [[data[row.index]!.key, row] as const] : []));
    return cloneElement(part, { renderStack: new Map(entries) });
  });
}

const styles = StyleSheet.create({ list: { flex: 1 }, content: { paddingBottom: 24 } });
