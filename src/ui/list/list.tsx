import {
  isValidElement,
  memo,
  useCallback,
  useEffect,
  useImperativeHandle,
  useRef,
  useState,
  type ReactElement,
  type ReactNode,
  type Ref,
} from 'react';
import { StyleSheet, View, type ScrollViewProps, type StyleProp, type ViewStyle } from 'react-native';
import Animated, {
  useAnimatedRef,
  useScrollOffset,
  useSharedValue,
  type SharedValue,
} from 'react-native-reanimated';
import type { Id } from '@/store/records';
import { keepFieldInView } from '../keep_field_in_view';
import { RefreshIndicator } from '../refresh_indicator';
import { ListEnd, type ListEndProps } from '../list_end';
import { VirtualList, type RenderScroller } from '../virtual_list';
import { ListItem, type ListItemProps, type ListMetaItem } from './list_item';
import { ListItemPlaceholder } from './placeholder';
import { usePull } from './pull';
import { SwipeRow, type ListAction } from './swipe_row';

interface RowProps<Item> extends Pick<
  ListItemProps,
  'selectable' | 'selectText' | 'coloredValue' | 'withMetaDividers'
> {
  /** draws the visible row; where it gives nothing, the standard row stands */
  renderListItem?: (item: Item, index: number) => ReactNode;
  /** the field that holds the row's text, "text" by default */
  textKey?: string;
  /** the field to take when that one is empty */
  fallbackTextKey?: string;
  renderIcon?: (item: Item) => ReactNode;
  getMeta?: (item: Item) => readonly ListMetaItem[];
  /** what lies under the row when it is dragged aside */
  getActions?: (item: Item) => readonly ListAction[] | null | undefined;
  getNotificationsCount?: (item: Item) => number;
  /** selected rows that read "Remove" */
  forRemove?: readonly Id[];
  onItemLongPress?: (id: Id) => void;
}

export interface ListProps<Item extends { id: Id }>
  extends RowProps<Item>, Partial<Pick<ListEndProps, 'progress' | 'what'>> {
  items?: readonly Item[] | null;
  loading?: boolean;
  /** stands in place of the rows while loading; with `progress`, of those that are still to come */
  placeholder?: ReactNode;
  /** with `progress`: says that there is nothing */
  empty?: ReactNode;
  /** draws the whole row, which then can't be dragged aside */
  renderItem?: (row: { item: Item; index: number }) => ReactElement | null;
  onItemPress?: (id: Id) => void;
  /** the selection to begin with; another list replaces what the user has selected */
  selected?: readonly Id[];
  /** called with the whole selection */
  onChange?: (selected: readonly Id[]) => void;
  /** called when the list is pulled past its top */
  refresh?: () => unknown;
  /** room above the first row, for a header that lies over the list */
  headerHeight?: number;
  /** stands above the first row and scrolls with it */
  header?: ReactElement;
  refreshControlTopOffset?: number;
  numColumns?: number;
  /** false draws all rows at once, for a short list inside a page that scrolls itself */
  scrollEnabled?: boolean;
  listStyle?: StyleProp<ViewStyle>;
  onEndReached?: () => void;
  onEndReachedThreshold?: number;
  /** its rows take long to draw: the first ones come a few at a time */
  hasSlowRows?: boolean;
  /** what the items were found by: what another one finds is shown from the top */
  searchTerm?: string;
  /** gets the scroll position, for a header that follows the list */
  onMount?: (list: { scrollY: SharedValue<number> }) => void;
}

const NOTHING: readonly never[] = [];

interface DrawnRowProps<Item> extends RowProps<Item> {
  item: Item;
  index: number;
  selected: boolean;
  onRowPress: (id: Id) => void;
}

// A change to one record draws its row alone: the others get the same properties as before.
const Row = memo(function Row<Item extends { id: Id }>({
  item,
  index,
  renderListItem,
  textKey = 'text',
  fallbackTextKey,
  renderIcon,
  getMeta,
  getActions,
  getNotificationsCount,
  forRemove = NOTHING,
  onItemLongPress,
  ...look
}: DrawnRowProps<Item>) {
  const fields = item as Record<string, any>;
  const own = renderListItem?.(item, index);
  const actions = getActions?.(item) ?? NOTHING;
  return (
    <SwipeRow id={item.id} actions={actions}>
      {isValidElement(own) ? (
        own
      ) : (
        <ListItem
          {...look}
          id={item.id}
          text={fields[textKey] || (fallbackTextKey && fields[fallbackTextKey])}
          icon={renderIcon?.(item)}
          meta={getMeta?.(item)}
          selectedText={forRemove.includes(item.id) ? 'Remove' : undefined}
          notificationsCount={getNotificationsCount?.(item)}
          actions={actions}
          onRowLongPress={onItemLongPress}
        />
      )}
    </SwipeRow>
  );
}) as <Item extends { id: Id }>(props: DrawnRowProps<Item>) => ReactNode;

function useSelection(selected: readonly Id[], onChange: ((selected: readonly Id[]) => void) | undefined) {
  const [selection, setSelection] = useState(selected);
  const [given, setGiven] = useState(selected);
  if (given !== selected) {
    setGiven(selected);
    setSelection(selected);
  }
  // A second tap may come before the first one is drawn.
  const latest = useRef(selection);
  useEffect(() => {
    latest.current = selection;
  }, [selection]);
  const toggle = (id: Id) => {
    const { current } = latest;
    latest.current = current.includes(id) ? current.filter((other) => other !== id) : [...current, id];
    setSelection(latest.current);
    onChange?.(latest.current);
  };
  return [selection, toggle] as const;
}

/** Tells where the list stands without passing through the script thread. */
function Scroller({
  ref,
  scrollY,
  onLayout,
  ...props
}: ScrollViewProps & { ref?: Ref<unknown>; scrollY: SharedValue<number> }) {
  const scroller = useAnimatedRef<Animated.ScrollView>();
  useScrollOffset(scroller, scrollY);
  useImperativeHandle(ref, () => scroller.current);
  return (
    <Animated.ScrollView
      {...props}
      ref={scroller}
      onLayout={(event) => {
        onLayout?.(event);
        keepFieldInView(scroller.current);
      }}
    />
  );
}

/** The list of records that most screens share. It stays quick with thousands of them. */
export function List<Item extends { id: Id }>({
  items,
  loading,
  progress,
  what = 'rows',
  placeholder = <ListItemPlaceholder count={8} />,
  empty,
  renderItem,
  onItemPress,
  selected = NOTHING,
  onChange,
  refresh,
  headerHeight = 0,
  header,
  refreshControlTopOffset = headerHeight,
  numColumns,
  scrollEnabled = true,
  listStyle,
  onEndReached,
  onEndReachedThreshold,
  hasSlowRows,
  searchTerm,
  onMount,
  ...row
}: ListProps<Item>) {
  const scrollY = useSharedValue(0);
  const [refreshing, setRefreshing] = useState(false);
  const [selection, toggle] = useSelection(selected, onChange);
  const { touches, refreshControl } = usePull(scrollY);
  const renderScroller = useCallback<RenderScroller>(
    (props) => <Scroller {...props} scrollY={scrollY} />,
    [scrollY],
  );

  useEffect(() => onMount?.({ scrollY }), [onMount, scrollY]);
  const isEmpty = !items?.length;
  useEffect(() => {
    if (loading || isEmpty) scrollY.set(0); // the rows that come then begin at their top
  }, [loading, isEmpty, scrollY]);

  const press = (id: Id) => {
    onItemPress?.(id);
    if (row.selectable) toggle(id);
  };
  const latestPress = useRef(press);
  useEffect(() => {
    latestPress.current = press;
  });
  const [onRowPress] = useState(() => (id: Id) => latestPress.current(id));

  const update = async () => {
    setRefreshing(true);
    try {
      await refresh?.();
    } finally {
      setRefreshing(false);
    }
  };

  // It begins where the rows will.
  if (loading)
    return headerHeight ? <View style={{ paddingTop: headerHeight }}>{placeholder}</View> : placeholder;
  const end = progress && (
    <ListEnd progress={progress} what={what} isEmpty={isEmpty} placeholder={placeholder}>
      {empty}
    </ListEnd>
  );
  if (end && isEmpty && !header)
    return <View style={[styles.list, { paddingTop: headerHeight }]}>{end}</View>;
  const draw = ({ item, index }: { item: Item; index: number }) =>
    renderItem ? (
      renderItem({ item, index })
    ) : (
      <Row
        {...row}
        item={item}
        index={index}
        selected={selection.includes(item.id)}
        onRowPress={onRowPress}
      />
    );
  if (!scrollEnabled)
    return (
      <View style={listStyle}>
        {items?.map((item, index) => (
          <View key={item.id}>{draw({ item, index })}</View>
        ))}
      </View>
    );
  return (
    <View {...(refresh && touches)} style={[styles.list, listStyle]}>
      {refresh && (
        <RefreshIndicator
          topOffset={refreshControlTopOffset}
          scrollY={scrollY}
          canUpdate={!refreshing}
          onUpdate={update}
        />
      )}
      <VirtualList
        data={items}
        keyExtractor={getId}
        renderItem={draw}
        numColumns={numColumns}
        header={header ?? (headerHeight ? <View style={{ height: headerHeight }} /> : undefined)}
        footer={end}
        refreshControl={refresh && refreshControl}
        onEndReached={onEndReached}
        onEndReachedThreshold={onEndReachedThreshold}
        renderScroller={renderScroller}
        hasSlowRows={hasSlowRows}
        searchTerm={searchTerm}
      />
    </View>
  );
}

const getId = ({ id }: { id: Id }) => id;

const styles = StyleSheet.create({ list: { flex: 1 } });
