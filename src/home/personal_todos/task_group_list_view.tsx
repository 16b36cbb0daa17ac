import { StyleSheet, View } from 'react-native';
import type { Id, TaskRecord } from '@/store/records';
import { TaskGroupHead, type TaskGroupHeadProps } from '@/tasks/group/head';
import { GroupButtons, NoTasks } from '@/tasks/list/group_parts';
import { ListTask, type ListTaskProps } from '@/tasks/list/list_task';
import { List } from '@/ui/list';

type HeadProps = Pick<
  TaskGroupHeadProps,
  'id' | 'type' | 'name' | 'isStatic' | 'projectId' | 'color' | 'assignees' | 'milestone' | 'rollup'
>;

interface TaskGroupListViewProps extends Omit<ListTaskProps, 'id' | 'isFirst'>, HeadProps {
  /** in the order in which they are shown */
  tasks: readonly TaskRecord[];
  collapsed?: boolean;
  /** without it the group can't be folded */
  onCollapse?: (groupId: Id) => void;
  onExpand?: (groupId: Id) => void;
  /** gets `defaultTaskProps`; without it no task is added here */
  onTaskCreate?: (taskProps?: Partial<TaskRecord>) => void;
  defaultTaskProps?: Partial<TaskRecord>;
  /** stands in place of the tasks when there are none */
  placeholderText?: string;
}

/** The first row: what the group is called, and how much it holds. */
const HEAD = { id: 'head' };
const NONE = { id: 'none' };

/** One group of tasks as a list with a title. */
export function TaskGroupListView({
  id,
  type,
  name,
  isStatic,
  projectId,
  color,
  assignees,
  milestone,
  rollup,
  tasks,
  collapsed,
  onCollapse,
  onExpand,
  onTaskCreate,
  defaultTaskProps,
  placeholderText,
  ...row
}: TaskGroupListViewProps) {
  const head = { id, type, name, isStatic, projectId, color, assignees, milestone, rollup, tasks };
  const buttons = (
    <GroupButtons
      name={name}
      isCollapsed={collapsed}
      onToggle={onCollapse && (() => (collapsed ? onExpand : onCollapse)?.(id))}
      onTaskCreate={onTaskCreate && (() => onTaskCreate(defaultTaskProps))}
    />
  );
  const rows = tasks.length || !placeholderText ? tasks : [NONE];
  return (
    <List<TaskRecord | typeof HEAD>
      items={[HEAD, ...(collapsed ? [] : rows)]}
      renderItem={({ item, index }) => {
        if (item === NONE) return <NoTasks text={placeholderText!} />;
        if (item !== HEAD) return <ListTask {...row} id={item.id} isFirst={index === 1} />;
        return (
          <View style={styles.head}>
            <TaskGroupHead {...head} isCompletition={id === 'completed'} fullWidth accessoryRight={buttons} />
          </View>
        );
      }}
    />
  );
}

const styles = StyleSheet.create({ head: { paddingTop: 8, paddingHorizontal: 3 } });
