import { memo, useCallback, useMemo, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useTheme } from '@/core/theme';
import { NO_ITEMS } from '@/domain/list_selector';
import { useCanUser } from '@/domain/permissions/can_user';
import { getTaskOrderProp } from '@/domain/tasks/rules';
import { useUnreadTaskNotificationsByAssociationIds } from '@/domain/notifications';
import type { Id, NotificationRecord, TaskRecord } from '@/store/records';
import { CollapseToggle } from '@/tasks/group/collapse_toggle';
import { TaskGroupHead, type TaskGroupHeadProps } from '@/tasks/group/head';
import { NoTasks } from '@/tasks/group/no_tasks';
import type { TaskProps, ViewTaskGroup } from '@/tasks/grouping';
import { BusyButton } from '@/ui/busy_button';
import { PlusIcon } from '@/ui/icon';
import { ReorderableList, type ReorderableListController, type RowHandle } from '@/ui/reorderable_list';
import { COLUMN_MARGIN, useColumnWidths } from './column_width';
import { TaskTilePlaceholder } from './placeholders';
import { TaskTile, type TaskTileProps } from './task_tile';
import { useDropOrder } from './use_drop_order';

export interface TaskListProps extends Pick<
  TaskGroupHeadProps,
  'name' | 'color' | 'assignees' | 'milestone' | 'rollup' | 'projectId' | 'isStatic'
> {
  id: Id;
  groupType?: ViewTaskGroup['groupType'];
  /** what a task created here starts with */
  defaultTaskProps?: TaskProps;
  /** in the order in which they are shown */
  tasks: readonly TaskRecord[];
  /** more tasks may come */
  isLoading?: boolean;
  draggable?: boolean;
  /** folded to a narrow strip */
  collapsed?: boolean;
  /** an invisible column only keeps its place */
  visible?: boolean;
  openAddTaskModal: (groupId: Id, defaultValues: TaskProps | undefined, onComplete: () => void) => void;
  openTaskSingle: TaskTileProps['openTaskSingle'];
  onExpand?: (groupId: Id) => void;
  onCollapse?: (groupId: Id) => void;
}

/** One column of the board. */
export const TaskList = memo(function TaskList({ visible, ...column }: TaskListProps) {
  const { taskWidth, collapsedTaskWidth } = useColumnWidths();
  const width = (column.collapsed ? collapsedTaskWidth : taskWidth) + 2 * COLUMN_MARGIN;
  return <View style={[styles.frame, { width }]}>{visible && <Column {...column} />}</View>;
});

/** The places of the tasks that the notifications are about, from top to bottom. */
function findFlagged(ids: readonly Id[], notifications: readonly NotificationRecord[]): number[] {
  const flagged = new Set(
    notifications.flatMap(({ association }) => [association?.id, association?.task_id]),
  );
  return ids.flatMap((id, index) => (flagged.has(id) ? [index] : []));
}

function Column({
  id,
  name,
  color,
  assignees,
  milestone,
  rollup,
  projectId,
  groupType,
  defaultTaskProps,
  tasks,
  isLoading,
  isStatic,
  draggable,
  collapsed = false,
  openAddTaskModal,
  openTaskSingle,
  onExpand,
  onCollapse,
}: Omit<TaskListProps, 'visible'>) {
  const theme = useTheme();
  const { taskWidth, collapsedTaskWidth } = useColumnWidths();
  const list = useRef<ReorderableListController>(null);
  const canCreate = useCanUser('createTask');
  const canMove = useCanUser('moveTask');
  const { shown, onDragStart, onDrop } = useDropOrder(tasks, { groupId: id, groupType });

  // The rows read their tasks themselves: the list hears only of those that come, go or move.
  const key = shown.map((task) => task.id).join();
  const ids = useMemo(() => (key ? key.split(',') : NO_ITEMS), [key]);
  const renderTile = useCallback(
    (taskId: Id, handle: RowHandle) => <TaskTile id={taskId} openTaskSingle={openTaskSingle} {...handle} />,
    [openTaskSingle],
  );

  const { data: notifications = NO_ITEMS } = useUnreadTaskNotificationsByAssociationIds(ids);
  const toggle = useCallback(
    () => (collapsed ? onExpand?.(id) : onCollapse?.(id)),
    [collapsed, onExpand, onCollapse, id],
  );
  const arrow = useMemo(
    () => onCollapse && <CollapseToggle name={name} isCollapsed={collapsed} onToggle={toggle} />,
    [name, onCollapse, collapsed, toggle],
  );
  const jumpIndex = useRef(-1);
  const onTitlePress = useCallback(() => {
    if (collapsed) {
      toggle();
      return;
    }
    const places = findFlagged(ids, notifications);
    if (!places.length) return;
    jumpIndex.current = jumpIndex.current >= places.length - 1 ? 0 : jumpIndex.current + 1;
    const place = places[jumpIndex.current]!;
    requestAnimationFrame(() => list.current?.scrollToIndex(place));
  }, [collapsed, toggle, ids, notifications]);

  // The head of a folded column reads downwards.
  const turned = {
    width: taskWidth,
    transform: [
      { translateX: -(taskWidth - collapsedTaskWidth) / 2 },
      { translateY: taskWidth / 2 - 20 },
      { rotate: '90deg' },
    ],
  };
  return (
    <>
      <View style={collapsed && turned}>
        <TaskGroupHead
          id={id}
          name={name}
          type={groupType}
          isStatic={isStatic || collapsed}
          color={color}
          tasks={tasks}
          projectId={projectId}
          assignees={assignees}
          milestone={milestone}
          rollup={rollup}
          notificationsCount={notifications.length}
          isCompletition={id === 'completed'}
          fullWidth={!collapsed}
          onTitlePress={onTitlePress}
          accessoryRight={arrow}
        />
      </View>
      {collapsed ? null : ids.length ? (
        <ReorderableList
          ref={list}
          name={id}
          ids={ids}
          renderRow={renderTile}
          // Other groups have no order of their own that a drag could change.
          draggable={draggable && canMove && !!getTaskOrderProp(groupType)}
          onDragStart={onDragStart}
          onDrop={onDrop}
          onTap={openTaskSingle}
          style={styles.list}
          contentContainerStyle={styles.rows}
        />
      ) : isLoading ? (
        <TaskTilePlaceholder count={1} />
      ) : (
        <NoTasks />
      )}
      {!collapsed && !isStatic && canCreate && (
        <BusyButton
          appearance="ghost"
          size="small"
          accessoryLeft={<PlusIcon color={theme['text-primary-color']} />}
          onPress={() => openAddTaskModal(id, defaultTaskProps, () => list.current?.scrollToEnd())}
        >
          Add task
        </BusyButton>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  frame: { height: '100%', paddingVertical: 20, paddingHorizontal: COLUMN_MARGIN },
  // As high as its tasks, with room at the sides for their shadows and bubbles.
  list: { flexGrow: 0, flexShrink: 1, marginHorizontal: -COLUMN_MARGIN },
  rows: { paddingHorizontal: COLUMN_MARGIN, paddingTop: 6 },
});
