import { FlashList } from '@shopify/flash-list';
import type { ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';
import { KeyboardAwareScrollView } from './keyboard_aware_scroll_view';

interface MixedListProps<Item extends { key: string; type: string }> {
  /** the same list while nothing changes */
  items: readonly Item[];
  renderItem: (row: { item: Item }) => ReactElement | null;
}

/**
 * A long list of rows of several types. Rows out of sight are used again for others of their type. On phones the row
 * that is typed in stays above the keyboard.
 */
export const MixedList = <Item extends { key: string; type: string }>({
  items,
  renderItem,
}: MixedListProps<Item>) => (
  <View style={styles.list}>
    <FlashList
      data={items}
      keyExtractor={({ key }) => key}
      getItemType={({ type }) => type}
      renderItem={renderItem}
      renderScrollComponent={KeyboardAwareScrollView as never}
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

const styles = StyleSheet.create({ list: { flex: 1 }, content: { paddingBottom: 24 } });
