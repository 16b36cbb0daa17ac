import {
  memo,
  useCallback,
  useEffect,
  useImperativeHandle,
  useLayoutEffect,
  useMemo,
  useRef,
  type ForwardRefExoticComponent,
  type ReactElement,
  type Ref,
} from 'react';
import { FlatList, Platform, type AccessibilityActionEvent, type FlatListProps } from 'react-native';
import { Gesture } from 'react-native-gesture-handler';
import { runOnJS, useSharedValue } from 'react-native-reanimated';
import NativeReorderableList, {
  NestedReorderableList,
  ScrollViewContainer,
  useIsActive,
  useReorderableDrag,
} from 'react-native-reorderable-list';
import { weakMapMemoize } from 'reselect';
import { getRowKey } from '@/core/utils';
import { useKeptPlace } from './kept_places';
import { useStable } from './use_stable';

/**
 * A row is lifted by a press of this length; the finger then leads it, rather than the list. Slow fingers press for
 * up to half a second when they only tap.
 */
export const LIFT_AFTER_MS = 500;

/** Fingers tremble. */
const STILL_PX = 8;

type Id = string;
type Move = { from: number; to: number };

/** What a row in a list that can be reordered gets besides its id. */
export interface RowHandle {
  /** lifts the row: to be called after a press of `LIFT_AFTER_MS` */
  onLongPress?: () => void;
  isDragging?: boolean;
  /** moves the row by so many places, for those who can't drag */
  onMove?: (by: number) => void;
}

const MOVES = [
  { name: 'moveUp', label: 'Move up' },
  { name: 'moveDown', label: 'Move down' },
];

/** For the control in a row: lets screen readers move the row. A keyboard does it by `getLongPressKeys`. */
export const getMoveActions = (onMove: RowHandle['onMove']) =>
  onMove && {
    accessibilityActions: MOVES,
    onAccessibilityAction: ({ nativeEvent }: AccessibilityActionEvent) =>
      onMove(nativeEvent.actionName === 'moveUp' ? -1 : 1),
  };

export interface ReorderableListController {
  scrollToIndex: (index: number) => void;
  scrollToEnd: () => void;
}

interface ReorderableListProps extends Pick<FlatListProps<Id>, 'style' | 'contentContainerStyle'> {
  /** the same list while nothing changes, or all rows are gone through again */
  ids: readonly Id[];
  /** must stay the same function */
  renderRow: (id: Id, handle: RowHandle) => ReactElement;
  /** without it the rows stay where they are */
  draggable?: boolean;
  /** stands among other things on a `ReorderablePage`, and scrolls with it */
  nested?: boolean;
  onDragStart?: () => void;
  /** also called for a row that is put back where it was */
  onDrop?: (from: number, to: number) => void;
  /** by which it is known among the lists of its page, to come back where it was left */
  name?: string;
  /** a row was lifted and let go without having moved: the user meant to tap it */
  onTap?: (id: Id) => void;
  ref?: Ref<ReorderableListController>;
}

type RowProps = Pick<ReorderableListProps, 'renderRow'> & {
  id: Id;
  onLift: () => void;
  onMove: (id: Id, by: number) => void;
};

const Row = memo(function Row({ id, renderRow, onLift, onMove }: RowProps) {
  const isDragging = useIsActive();
  // `drag` changes with the row's index, which is no reason to draw the row again.
  const drag = useReorderableDrag();
  const onLongPress = useStable(() => {
    onLift();
    drag();
  });
  const move = useCallback((by: number) => onMove(id, by), [id, onMove]);
  return renderRow(id, { onLongPress, isDragging, onMove: move });
});

/** Scrolls a page that has lists among other things, also while one of their rows is carried to its edge. */
export const ReorderablePage = ScrollViewContainer as ForwardRefExoticComponent<any>; // its own types say less

const OPAQUE = { opacity: 1 };
// In a browser a row that is carried below the last one makes the list longer, and it would scroll on into nothing.
const ENDS_WITH_ROWS = Platform.OS === 'web' && ({ overflow: 'hidden' } as const);

/** A long list of rows by their ids, which the user can put in another order. */
export function ReorderableList({
  ids,
  renderRow,
  draggable,
  nested,
  onDragStart,
  onDrop,
  onTap,
  name = 'rows',
  ref,
  ...list
}: ReorderableListProps) {
  const flatList = useRef<FlatList<Id>>(null);
  const leftRows = useLeftRows(name, flatList, ids.length);
  useImperativeHandle(ref, () => {
    const scroll = (go: (list: FlatList<Id>) => void) => {
      const goOn = () => flatList.current && go(flatList.current);
      goOn();
      setTimeout(goOn, 600); // rows that were drawn on the way have moved the place
    };
    return {
      scrollToIndex: (index) => scroll((list) => list.scrollToIndex({ index, animated: true })),
      scrollToEnd: () => scroll((list) => list.scrollToEnd({ animated: true })),
    };
  });

  const begin = useStable(() => onDragStart?.());
  const drop = useStable((from: number, to: number) => onDrop?.(from, to));
  const putBack = useStable((place: number, hasMoved: boolean) => {
    onDrop?.(place, place);
    if (!hasMoved && ids[place]) onTap?.(ids[place]);
  });
  const move = useStable((id: Id, by: number) => {
    const from = ids.indexOf(id);
    const to = from + by;
    if (from < 0 || to < 0 || to >= ids.length) return;
    onDragStart?.();
    onDrop?.(from, to);
  });
  const hasMoved = useSharedValue(false);
  const onLift = useStillPage(flatList);
  // A row that was never drawn has no known place: go near it, then to it.
  const goNear = useStable(({ index, averageItemLength }: Record<'index' | 'averageItemLength', number>) => {
    flatList.current?.scrollToOffset({ offset: averageItemLength * index, animated: false });
    setTimeout(() => flatList.current?.scrollToIndex({ index, animated: true }), 100);
  });
  // Whatever changes here redraws all rows.
  const dragging = useMemo(
    () => ({
      panGesture: Gesture.Pan()
        .activateAfterLongPress(LIFT_AFTER_MS + 20)
        .onChange(({ translationX, translationY }) => {
          'worklet';
          if (Math.hypot(translationX, translationY) > STILL_PX) hasMoved.set(true);
        }),
      onDragStart: () => {
        'worklet';
        hasMoved.set(false);
        runOnJS(begin)();
      },
      onDragEnd: ({ from, to }: Move) => {
        'worklet';
        if (from === to) runOnJS(putBack)(from, hasMoved.get()); // no reordering follows
      },
      onReorder: ({ from, to }: Move) => drop(from, to),
    }),
    [begin, drop, putBack, hasMoved],
  );

  const props = {
    ...list,
    ref: flatList,
    data: ids as Id[],
    keyExtractor: getRowKey,
    showsVerticalScrollIndicator: false,
    keyboardShouldPersistTaps: 'handled' as const,
    // A screenful at first and then few rows at a time, so that no step takes long.
    initialNumToRender: Math.max(6, leftRows),
    maxToRenderPerBatch: 2,
    updateCellsBatchingPeriod: 10,
    windowSize: 3,
    onScrollToIndexFailed: goNear,
  };
  const renderPlainRow = useCallback(({ item }: { item: Id }) => renderRow(item, {}), [renderRow]);
  // The same element for the same row: the list draws a cell again only for a new one.
  const renderLooseRow = useMemo(() => {
    const getRow = weakMapMemoize((id: Id) => (
      <Row id={id} renderRow={renderRow} onLift={onLift} onMove={move} />
    ));
    return ({ item }: { item: Id }) => getRow(item);
  }, [renderRow, onLift, move]);
  if (!draggable) return <FlatList {...props} renderItem={renderPlainRow} />;
  const DraggableList = nested ? NestedReorderableList : NativeReorderableList;
  return (
    <DraggableList
      {...props}
      {...dragging}
      contentContainerStyle={[list.contentContainerStyle, ENDS_WITH_ROWS]}
      renderItem={renderLooseRow}
      shouldUpdateActiveItem
      autoscrollThreshold={0.15}
      cellAnimations={OPAQUE}
    />
  );
}

/** Further down a list is left, it would take too long to draw all rows above. */
const MOST_LEFT_ROWS = 30;

/** Scrolls to where the list was left. Gives the number of rows that have to be there for it. */
function useLeftRows(name: string, list: { current: FlatList | null }, count: number): number {
  const left = useKeptPlace(name, () => {
    const scroller = list.current?.getNativeScrollRef() as Element | null | undefined;
    if (!scroller?.scrollHeight) return undefined; // it hasn't been laid out yet
    const { scrollTop, clientHeight, scrollHeight } = scroller;
    return { scrollTop, rows: Math.ceil((count * (scrollTop + clientHeight)) / scrollHeight) };
  });
  useLayoutEffect(() => {
    if (left?.scrollTop) list.current?.scrollToOffset({ offset: left.scrollTop, animated: false });
  }, [left, list]);
  return Math.min(left?.rows ?? 0, MOST_LEFT_ROWS);
}

/** In a browser the page would scroll away from under a lifted row. Gives the function that says "it is lifted". */
function useStillPage(list: { current: FlatList | null }) {
  const isLifted = useRef(false);
  useEffect(() => {
    if (Platform.OS !== 'web') return;
    const node = list.current?.getScrollableNode() as HTMLElement | undefined;
    const holdPage = (event: TouchEvent) => {
      if (isLifted.current) event.preventDefault();
    };
    const release = () => {
      isLifted.current = false;
    };
    node?.addEventListener('touchmove', holdPage, { passive: false });
    node?.addEventListener('touchend', release);
    node?.addEventListener('touchcancel', release);
    return () => {
      node?.removeEventListener('touchmove', holdPage);
      node?.removeEventListener('touchend', release);
      node?.removeEventListener('touchcancel', release);
    };
  }, [list]);
  return useCallback(() => {
    isLifted.current = true;
  }, []);
}
