import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Id, TaskRecord } from '@/store/records';
import { TaskGroupHead, type TaskGroupHeadProps } from '@/tasks/group/head';
import { getRowProps } from '@/tasks/list/row_props';
import { TaskListItem, type TaskListItemProps } from '@/tasks/list/task_row';
import { List } from '@/ui/list';

interface TaskHandlers {
  /** called with the task and its parent */
  onTaskPress: (id: Id, parentId?: Id | null) => void;
  /** called with the task and the status that it goes to, if it has any */
  onTaskComplete: (id: Id, taskGroupId?: Id) => void;
  onTaskUncomplete: (id: Id, taskGroupId?: Id) => void;
}

interface TaskGroupListViewProps
  extends
    TaskHandlers,
    Pick<TaskGroupHeadProps, 'id' | 'name' | 'isStatic'>,
    Pick<TaskListItemProps, 'showProjectName' | 'showTaskGroupName' | 'showCommentsCount'> {
  /** in the order in which they are shown */
  tasks: readonly TaskRecord[];
}

/** The first row: what the group is called, and how much it holds. */
const HEAD = { id: 'head' };

/** One group of tasks as a list with a title. */
export function TaskGroupListView({ id, name, isStatic, tasks, ...row }: TaskGroupListViewProps) {
  return (
    <List<TaskRecord | typeof HEAD>
      items={[HEAD, ...tasks]}
      renderItem={({ item, index }) =>
        item === HEAD ? (
          <View style={styles.head}>
            <TaskGroupHead id={id} name={name} isStatic={isStatic} tasks={tasks} fullWidth />
          </View>
        ) : (
          <TaskRow {...row} task={item as TaskRecord} isFirst={index === 1} />
        )
      }
    />
  );
}

interface TaskRowProps extends Omit<TaskGroupListViewProps, 'id' | 'name' | 'isStatic' | 'tasks'> {
  task: TaskRecord;
  isFirst: boolean;
}

const TaskRow = memo(function TaskRow({
  task,
  onTaskPress,
  onTaskComplete,
  onTaskUncomplete,
  ...look
}: TaskRowProps) {
  return (
    <TaskListItem
      {...look}
      {...getRowProps(task)}
      showNotifications
      fullActions
      openActionsOnLongPress
      onPress={onTaskPress}
      onComplete={onTaskComplete}
      onUncomplete={onTaskUncomplete}
    />
  );
});

const styles = StyleSheet.create({ head: { paddingTop: 8, paddingHorizontal: 3 } });
