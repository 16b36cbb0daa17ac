import { StyleSheet, View } from 'react-native';
import type { TaskRecord } from '@/store/records';
import { TaskGroupHead, type TaskGroupHeadProps } from '@/tasks/group/head';
import { ListTask, type ListTaskProps } from '@/tasks/list/list_task';
import { List } from '@/ui/list';

interface TaskGroupListViewProps
  extends Omit<ListTaskProps, 'id' | 'isFirst'>, Pick<TaskGroupHeadProps, 'id' | 'name' | 'isStatic'> {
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
          <ListTask {...row} id={item.id} isFirst={index === 1} />
        )
      }
    />
  );
}

const styles = StyleSheet.create({ head: { paddingTop: 8, paddingHorizontal: 3 } });
