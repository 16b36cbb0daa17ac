import type { ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';
import { VirtualList, type VirtualListProps } from './virtual_list';

interface MixedItem {
  key: string;
  type: string;
}

interface MixedListProps<Item extends MixedItem> extends Pick<
  VirtualListProps<Item>,
  'header' | 'footer' | 'drawDistance' | 'renderScroller' | 'hasSlowRows' | 'searchTerm'
> {
  /** the same list while nothing changes */
  items: readonly Item[];
  renderItem: (row: { item: Item }) => ReactElement | null;
}

/** A long list of rows of several types. */
export const MixedList = <Item extends MixedItem>({ items, ...props }: MixedListProps<Item>) => (
  <View style={styles.list}>
    <VirtualList
      {...props}
      data={items}
      keyExtractor={getKey}
      getItemType={getType}
      contentContainerStyle={styles.content}
    />
  </View>
);

const getKey = ({ key }: MixedItem) => key;
const getType = ({ type }: MixedItem) => type;

const styles = StyleSheet.create({ list: { flex: 1 }, content: { paddingBottom: 24 } });
