import { memo, useCallback, useDeferredValue, useLayoutEffect, useMemo, useRef, useState } from 'react';
import {
  Platform,
  ScrollView,
  StyleSheet,
  useWindowDimensions,
  View,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  type ViewStyle,
} from 'react-native';
import { taskCreate } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import type { Id } from '@/store/records';
import type { ViewTaskGroup } from '@/tasks/grouping';
import { useKeptPlace } from '@/ui/kept_places';
import { useStable } from '@/ui/use_stable';
import { useColumnWidths } from './column_width';
import { PageDots } from './page_dots';
import { getPage, getSnapOffsets, isNearPage } from './pages';
import { TaskListItemPlaceholder, TaskTilePlaceholder } from './placeholders';
import { TaskList, type TaskListProps } from './task_list';
import { UnreadCountsProvider } from './unread_counts';

export interface TasksKanbanProps {
  /** in the order of the columns */
  groups: readonly ViewTaskGroup[];
  collapsedGroups: readonly Id[];
  /** shows a skeleton in place of the groups */
  placeholder?: boolean;
  /** a column without tasks may still get some */
  isLoading?: boolean;
  onTaskGroupExpand: (groupId: Id) => void;
  onTaskGroupCollapse: (groupId: Id) => void;
  onTaskOpen: TaskListProps['openTaskSingle'];
}

/** Columns that stay drawn when they have left the screen, and so keep the place that they were scrolled to. */
const MOST_KEPT = 6;

/** As many as a phone shows at once. */
const PLACEHOLDERS = 2;

// Browsers don't know `snapToOffsets`, but stop at the elements themselves.
const inBrowser = Platform.OS === 'web' && {
  scroller: { scrollSnapType: 'x mandatory' } as ViewStyle,
  column: { scrollSnapAlign: 'start', scrollSnapStop: 'always' } as ViewStyle,
};

// A swipe beyond the first column would take them back to the page before. At the scroller itself this stops only
// some of them.
if (Platform.OS === 'web') document.documentElement.style.overscrollBehaviorX = 'none';

const openAddTaskModal: TaskListProps['openAddTaskModal'] = (groupId, defaultValues, onComplete) => {
  const isPersonal = groupId === 'personal';
  showModal(
    taskCreate({
      defaultValues,
      hiddenFields: isPersonal ? ['project'] : [],
      withPersonal: isPersonal,
      onComplete,
    }),
  );
};

/** The groups of a task screen side by side. */
export const TasksKanban = memo(function TasksKanban({
  groups,
  collapsedGroups,
  placeholder,
  isLoading,
  onTaskGroupExpand,
  onTaskGroupCollapse,
  onTaskOpen,
}: TasksKanbanProps) {
  const { width: screenWidth } = useWindowDimensions();
  const { taskWidth, collapsedTaskWidth } = useColumnWidths();
  const offsets = useMemo(
    () => getSnapOffsets(groups, collapsedGroups, { taskWidth, collapsedTaskWidth }),
    [groups, collapsedGroups, taskWidth, collapsedTaskWidth],
  );
  const [scrolledPage, setScrolledPage] = useState<number>();
  const leftColumn = useKeptPlace('column', () => groups[scrolledPage ?? -1]?.id);
  const currentPage =
    scrolledPage ??
    Math.max(
      0,
      groups.findIndex(({ id }) => id === leftColumn),
    );
  // What isn't on the screen yet is drawn when there is time, not while the user waits.
  const drawnPage = useDeferredValue(currentPage);
  const margin = useDeferredValue(screenWidth, 0);
  const near = groups.filter((_, index) => isNearPage(offsets, drawnPage, index, { screenWidth, margin }));
  const drawn = useLatest(near.map(({ id }) => id));

  const scroller = useRef<ScrollView>(null);
  // In a component within `memo`, React 19.2 leaves an effect event as it was first drawn.
  const goToPage = useStable(() => scroller.current?.scrollTo({ x: offsets[currentPage], animated: false }));
  useLayoutEffect(() => goToPage(), [placeholder, taskWidth, goToPage]);
  const stayAtStart = useStable(() => {
    if (currentPage === 0) goToPage();
  });
  const firstId = groups[0]?.id;
  // Browsers follow the column that they have stopped at, and a new one before it would stand outside of the screen.
  useLayoutEffect(() => stayAtStart(), [firstId, stayAtStart]);

  const onScroll = useCallback(
    ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) =>
      setScrolledPage(getPage(offsets, nativeEvent.contentOffset.x)),
    [offsets],
  );
  return (
    <UnreadCountsProvider>
      <View style={styles.board}>
        <ScrollView
          ref={scroller}
          horizontal
          keyboardShouldPersistTaps="handled"
          snapToOffsets={offsets}
          decelerationRate="fast"
          disableIntervalMomentum
          scrollEventThrottle={16}
          showsHorizontalScrollIndicator={false}
          onScroll={onScroll}
          style={inBrowser && inBrowser.scroller}
        >
          {placeholder ? (
            <TaskListItemPlaceholder count={PLACEHOLDERS}>
              <TaskTilePlaceholder count={4} />
            </TaskListItemPlaceholder>
          ) : (
            groups.map((group) => (
              <View key={group.id} style={inBrowser && inBrowser.column}>
                <TaskList
                  id={group.id}
                  name={group.name}
                  tasks={group.tasks}
                  assignees={group.assignees}
                  milestone={group.milestone}
                  rollup={group.rollup}
                  color={group.color}
                  draggable={group.draggable}
                  defaultTaskProps={group.defaultTaskProps}
                  groupType={group.groupType}
                  isStatic={group.static}
                  isLoading={isLoading}
                  projectId={group.project}
                  collapsed={collapsedGroups.includes(group.id)}
                  visible={drawn.includes(group.id)}
                  openAddTaskModal={openAddTaskModal}
                  openTaskSingle={onTaskOpen}
                  onExpand={onTaskGroupExpand}
                  onCollapse={onTaskGroupCollapse}
                />
              </View>
            ))
          )}
        </ScrollView>
        <PageDots count={groups.length} currentPage={currentPage} />
      </View>
    </UnreadCountsProvider>
  );
});

/** The given ids, and before them those that were given last. */
function useLatest(ids: readonly Id[]): readonly Id[] {
  const [latest, setLatest] = useState(ids);
  if (ids.every((id) => latest.includes(id))) return latest;
  const next = [...latest.filter((id) => !ids.includes(id)), ...ids].slice(-Math.max(MOST_KEPT, ids.length));
  setLatest(next);
  return next;
}

const styles = StyleSheet.create({ board: { flex: 1 } });
