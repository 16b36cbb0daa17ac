import { FlashList, type FlashListProps, type FlashListRef } from '@shopify/flash-list';
import {
  Children,
  cloneElement,
  isValidElement,
  useCallback,
  useEffect,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
  type ReactElement,
  type ReactNode,
} from 'react';
import { Platform, type ScrollViewProps } from 'react-native';
import { afterPaint } from '@/core/utils/async';
import { KeyboardAwareScrollView } from './keyboard_aware_scroll_view';
import { useKeptPlace } from './kept_places';
import { useSettled } from './use_settled';

/** For a scroller of one's own: `layout()` tells the list that its rows have moved. */
export { useFlashListContext } from '@shopify/flash-list';

/** Draws what scrolls: the properties have the list in them as `children`. */
export type RenderScroller = (props: ScrollViewProps) => ReactElement;

export interface VirtualListProps<Item> extends Pick<
  FlashListProps<Item>,
  | 'data'
  | 'renderItem'
  | 'getItemType'
  | 'numColumns'
  | 'drawDistance'
  | 'refreshControl'
  | 'onEndReached'
  | 'onEndReachedThreshold'
  | 'contentContainerStyle'
> {
  keyExtractor: (item: Item) => string;
  /** stands above the first row and scrolls with it */
  header?: ReactElement;
  /** stands below the last row and scrolls with it */
  footer?: ReactElement;
  /** the same function each time */
  renderScroller?: RenderScroller;
  /** its rows take long to draw: the first ones come a few at a time */
  hasSlowRows?: boolean;
  /** what its rows were found by: what another one finds is shown from the top */
  searchTerm?: string;
}

/**
 * A long list, which draws only the rows near the window. Rows out of sight are used again for others of their type. On
 * phones the row that is typed in stays above the keyboard.
 */
export function VirtualList<Item>({
  data,
  keyExtractor,
  header,
  footer,
  renderScroller = renderPlainScroller,
  hasSlowRows = false,
  searchTerm,
  onEndReached,
  ...props
}: VirtualListProps<Item>) {
  const renderSorted = useCallback(
    (scroller: ScrollViewProps) =>
      renderScroller({ ...scroller, children: sortInPage(scroller.children, keyExtractor) }),
    [renderScroller, keyExtractor],
  );
  const list = useRef<FlashListRef<Item>>(null);
  const lastTerm = useRef(searchTerm);
  useLayoutEffect(() => {
    if (lastTerm.current !== searchTerm) list.current?.scrollToTop({ animated: false });
    lastTerm.current = searchTerm;
  }, [searchTerm]);
  const settled = useSettled(data);
  const firstRow = useKeptPlace('first row', () => {
    if (!list.current?.getLayout(0)) return undefined; // it has measured nothing yet, and would throw
    const first = settled?.[list.current.getFirstVisibleIndex()];
    return first && keyExtractor(first);
  });
  const [start] = useState(() => settled?.findIndex((item) => keyExtractor(item) === firstRow) ?? -1);
  const shown = useFirstRows(settled, hasSlowRows && start <= 0);
  const isWhole = shown === settled;
  return (
    <FlashList
      {...props}
      ref={list}
      data={shown}
      initialScrollIndex={start > 0 ? start : undefined}
      keyExtractor={keyExtractor}
      ListHeaderComponent={header}
      ListFooterComponent={isWhole ? footer : undefined}
      onEndReached={isWhole ? onEndReached : undefined}
      renderScrollComponent={renderSorted as never}
      keyboardShouldPersistTaps="handled"
      maintainVisibleContentPosition={PLAIN_SCROLLING}
      overrideProps={FILL_AT_ONCE}
    />
  );
}

const ROWS_AT_ONCE = 3;
const ROWS_IN_WINDOW = 12;

/** All rows, once those that fill the window have come. */
function useFirstRows<Rows extends VirtualListProps<unknown>['data']>(rows: Rows, areSlow: boolean): Rows {
  const [count, setCount] = useState(areSlow ? ROWS_AT_ONCE : Infinity);
  const isWhole = !rows || rows.length <= count;
  useEffect(() => {
    if (isWhole) return;
    return afterPaint(() => setCount(count < ROWS_IN_WINDOW ? count + ROWS_AT_ONCE : Infinity));
  }, [isWhole, count]);
  return useMemo(() => (isWhole ? rows : (rows.slice(0, count) as unknown as Rows)), [rows, isWhole, count]);
}

// By itself the list follows the row at its top: past a new first row, and far down when a search ends.
const PLAIN_SCROLLING = { disabled: true };
// By itself the list fills the screen two rows at a time, and measures the whole page after each step.
const FILL_AT_ONCE = { initialDrawBatchSize: 20 };

const renderPlainScroller: RenderScroller = (props) => <KeyboardAwareScrollView {...props} />;

interface DrawnRows {
  data: readonly unknown[];
  /** by React key */
  renderStack: ReadonlyMap<string, { index: number }>;
}

/**
 * The list uses a row that has left the window for any other, and leaves it where it stands in the page. Phones read by
 * the place on the screen, but a browser's Tab key and screen readers by the place in the page: there each row is its
 * own, in its order.
 */
function sortInPage(content: ReactNode, getKey: (item: never) => string) {
  if (Platform.OS !== 'web') return content;
  return Children.map(content, (part) => {
    if (!isValidElement<DrawnRows>(part) || !part.props.renderStack) return part;
    const { data, renderStack } = part.props;
    const drawn = [...renderStack.values()].sort((a, b) => a.index - b.index);
    // It may not have heard yet of rows that are gone.
    const entries = drawn.flatMap((row) =>
      row.index < data.length ? [[getKey(data[row.index] as never), row] as const] : [],
    );
    return cloneElement(part, { renderStack: new Map(entries) });
  });
}
