import { memo, useCallback, useMemo, useRef, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useSelector } from 'react-redux';
import { alreadyTold } from '@/core/errors';
import type { Theme } from '@/core/theme';
import { trackEvent } from '@/core/tracking';
import { delay, isTempId } from '@/core/utils';
import { useFetchedList } from '@/domain/fetch_missing';
import { CanUser } from '@/domain/permissions/can_user';
import { createTask, fetchTasks, moveTask, updateTask } from '@/domain/tasks/actions';
import { useTask } from '@/domain/tasks/hooks';
import { makeGetTaskActiveSubtasks, makeGetTaskCompletedSubtasks } from '@/domain/tasks/selectors';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { TaskListItem } from '@/tasks/list/task_row';
import { TaskUnreadCountsProvider } from '@/tasks/list/unread_counts';
import { SubtaskIcon } from '@/ui/icon';
import { InlineAddInput } from '@/shared/inline_add_input';
import { KeyboardAvoidingContainer } from '@/ui/keyboard_avoiding_container';
import { HiddenWhenCramped } from '@/ui/keyboard_room';
import { ListItemPlaceholder } from '@/ui/list';
import { ListEnd } from '@/ui/list_end';
import { ReorderableList, type ReorderableListController, type RowHandle } from '@/ui/reorderable_list';
import { useStable } from '@/ui/use_stable';
import { useStyled } from '@/ui/use_styled';
import { Progress } from '../rows/progress';
import { useRowOrder } from '../rows/use_row_order';
import { PaneHead } from './pane_head';

interface SubtasksProps {
  /** the parent task */
  taskId: Id;
  projectId?: Id | null;
  isPersonal?: boolean;
  onSubtaskOpen: (subtaskId: Id) => void;
}

const getActive = makeGetTaskActiveSubtasks();
const getCompleted = makeGetTaskCompletedSubtasks();

/** The task's subtasks, to tick off, to sort and to add to. */
export function Subtasks({ taskId, projectId, isPersonal, onSubtaskOpen }: SubtasksProps) {
  const styles = useStyled(makeStyles);
  const active = useSelector(({ tasks }: RootState) => getActive(tasks.items, taskId));
  const completed = useSelector(({ tasks }: RootState) => getCompleted(tasks.items, taskId));
  const list = useFetchedList(
    ({ tasks }) => tasks.fetchInfo.task?.[taskId],
    () => fetchTasks({ taskId }, true),
  );
  const [isShowingCompleted, setShowingCompleted] = useShowCompleted(
    list.status,
    !active.length && !!completed.length,
  );
  const all = useMemo(() => [...active, ...completed], [active, completed]);

  const { ids, onDragStart, onDrop } = useRowOrder(active, (id, order) => {
    const moved = moveTask(id, { type: 'task', id: taskId, order });
    void updateTask(id, { order }, true); // the request alone changes nothing here
    return moved;
  });
  const completedIds = useMemo(() => completed.map(({ id }) => id), [completed]);
  const open = useStable(onSubtaskOpen);
  const renderRow = useCallback(
    (id: Id, handle: RowHandle) => (
      <SubtaskItem id={id} parentId={taskId} projectId={projectId} onOpen={open} {...handle} />
    ),
    [taskId, projectId, open],
  );

  const rows = useRef<ReorderableListController>(null);
  const add = async (name: string) => {
    void trackEvent('SUBTASK.CREATE');
    await createTask({ task: taskId, name, type: isPersonal ? 'personal' : undefined });
    await delay(50); // until its row is drawn
    rows.current?.scrollToEnd();
  };
  return (
    <KeyboardAvoidingContainer>
      <HiddenWhenCramped>
        <PaneHead icon={SubtaskIcon} title="Subtasks">
          {list.status === 'loaded' && <Progress rows={all} />}
        </PaneHead>
        {(!!completed.length || isShowingCompleted) && (
          <Pressable
            role="button"
            onPress={() => setShowingCompleted(!isShowingCompleted)}
            style={({ pressed }) => [styles.toggle, pressed && styles.pressed]}
          >
            <Text style={styles.toggleText}>
              {isShowingCompleted
                ? 'Hide completed subtasks'
                : `Show ${completed.length} completed subtask${completed.length === 1 ? '' : 's'}`}
            </Text>
          </Pressable>
        )}
      </HiddenWhenCramped>
      <TaskUnreadCountsProvider>
        {isShowingCompleted ? (
          <ReorderableList key="completed" ids={completedIds} renderRow={renderRow} style={styles.list} />
        ) : (
          !!active.length && (
            <ReorderableList
              key="active"
              ref={rows}
              ids={ids}
              renderRow={renderRow}
              draggable
              onDragStart={onDragStart}
              onDrop={onDrop}
              onTap={open}
              style={styles.list}
            />
          )
        )}
      </TaskUnreadCountsProvider>
      <ListEnd
        progress={list}
        what="subtasks"
        isEmpty={!all.length}
        placeholder={<ListItemPlaceholder count={2} />}
      />
      <CanUser type="createSubtask">
        <View style={styles.field}>
          <InlineAddInput ownerId={taskId} placeholder="Add a new subtask…" onSubmit={add} />
        </View>
      </CanUser>
    </KeyboardAvoidingContainer>
  );
}

/**
 * Where nothing is left to do, what has been done shows by itself: at the start, and when the list has come. The user's
 * own choice stays.
 */
function useShowCompleted(status: string, isAllDone: boolean) {
  const [chosen, setChosen] = useState<boolean>();
  const [isShown, setShown] = useState(isAllDone);
  const [seenStatus, setSeenStatus] = useState(status);
  if (seenStatus !== status) {
    setSeenStatus(status);
    if (status === 'loaded') setShown(isAllDone);
  }
  return [chosen ?? isShown, setChosen] as const;
}

interface SubtaskItemProps extends RowHandle {
  id: Id;
  parentId: Id;
  projectId?: Id | null;
  onOpen: (id: Id) => void;
}

const complete = (id: Id) => void updateTask(id, { completed: true }).catch(alreadyTold);
const reopen = (id: Id) => void updateTask(id, { completed: false }).catch(alreadyTold);

/** It reads its task itself, so that a change redraws no other row. */
const SubtaskItem = memo(function SubtaskItem({
  id,
  parentId,
  projectId,
  onOpen,
  isDragging,
  onLongPress,
  onMove,
}: SubtaskItemProps) {
  const task = useTask(id, true);
  const isFirst = useSelector(({ tasks }: RootState) =>
    [getActive, getCompleted].some((getRows) => getRows(tasks.items, parentId)[0]?.id === id),
  );
  if (!task) return <View />;
  // Its number and its place come with the service's answer.
  const isKnown = !isTempId(id);
  return (
    <TaskListItem
      id={id}
      name={task.name?.trim() ?? ''}
      isFirst={isFirst}
      selectListDisabled
      projectId={projectId}
      completed={task.completed}
      completedBy={task.completed_by}
      completedOn={task.completed_on}
      dueDate={task.due_date}
      labels={task.labels}
      comments={task.comments}
      users={task.assignees}
      showNotifications
      dragging={isDragging}
      onPress={onOpen}
      onOpen={isKnown ? onOpen : undefined}
      onLongPress={isKnown ? onLongPress : undefined}
      onMove={isKnown ? onMove : undefined}
      onComplete={complete}
      onUncomplete={reopen}
    />
  );
});

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    toggle: { minHeight: 44, justifyContent: 'center', paddingHorizontal: 16 },
    pressed: { opacity: 0.5 },
    toggleText: { fontSize: 14, color: theme['text-primary-color'] },
    // The field stands right under a short list, and in sight under a long one.
    list: { flexGrow: 0, flexShrink: 1 },
    field: { paddingHorizontal: 16 },
  });
