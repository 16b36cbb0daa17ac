import { memo, useContext, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { taskCreate } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import type { Id } from '@/store/records';
import { MixedList } from '@/ui/mixed_list';
import { useStyled } from '@/ui/use_styled';
import { TaskGroupHead } from '../group/head';
import type { ViewTaskGroup } from '../grouping';
import { TasksViewContext } from '../view/context';
import { GroupButtons, NoTasks } from './group_parts';
import { ListTask } from './list_task';
import { TaskRowPlaceholder } from './placeholder';
import { TaskMenuProvider } from './task_menu';
import { TaskUnreadCountsProvider } from './unread_counts';

export interface TasksListViewProps {
  /** in their order */
  groups: readonly ViewTaskGroup[];
  collapsedGroups: readonly Id[];
  /** shows a skeleton in place of the groups */
  placeholder?: boolean;
  /** a group without tasks may still get some */
  isLoading?: boolean;
  onTaskGroupExpand: (groupId: Id) => void;
  onTaskGroupCollapse: (groupId: Id) => void;
  onTaskOpen: (taskId: Id, parentTaskId?: Id | null) => void;
}

type Entry =
  | { type: 'head'; key: string; group: ViewTaskGroup; isCollapsed: boolean }
  | { type: 'task'; key: string; id: Id; isFirst: boolean }
  | { type: 'none'; key: string };

/** A task may stand in two groups: one that is due today can be overdue, too. */
function getEntries(groups: readonly ViewTaskGroup[], collapsedGroups: readonly Id[]): Entry[] {
  return groups.flatMap((group): Entry[] => {
    const isCollapsed = collapsedGroups.includes(group.id);
    const head: Entry = { type: 'head', key: group.id, group, isCollapsed };
    if (isCollapsed) return [head];
    if (!group.tasks.length) return [head, { type: 'none', key: `${group.id}/` }];
    const tasks = group.tasks.map(({ id }, index): Entry => {
      return { type: 'task', key: `${group.id}/${id}`, id, isFirst: index === 0 };
    });
    return [head, ...tasks];
  });
}

const SKELETON_ROWS = 8;

/** The groups of a task screen one below the other. */
export const TasksListView = memo(function TasksListView({
  groups,
  collapsedGroups,
  placeholder,
  isLoading,
  onTaskGroupExpand,
  onTaskGroupCollapse,
  onTaskOpen,
}: TasksListViewProps) {
  const { term } = useContext(TasksViewContext).filter;
  const entries = useMemo(() => getEntries(groups, collapsedGroups), [groups, collapsedGroups]);
  if (placeholder) return <TaskRowPlaceholder count={SKELETON_ROWS} />;

  const draw = ({ item }: { item: Entry }) => {
    if (item.type === 'task') return <ListTask id={item.id} isFirst={item.isFirst} onTaskOpen={onTaskOpen} />;
    if (item.type === 'none') {
      if (isLoading) return <TaskRowPlaceholder count={1} />;
      return <NoTasks text="Move tasks from another list or add a new task" />;
    }
    const toggle = item.isCollapsed ? onTaskGroupExpand : onTaskGroupCollapse;
    return <GroupHead group={item.group} isCollapsed={item.isCollapsed} onToggle={toggle} />;
  };
  return (
    <TaskUnreadCountsProvider>
      <TaskMenuProvider>
        <MixedList items={entries} searchTerm={term} renderItem={draw} hasSlowRows />
      </TaskMenuProvider>
    </TaskUnreadCountsProvider>
  );
});

interface GroupHeadProps {
  group: ViewTaskGroup;
  isCollapsed: boolean;
  onToggle: (groupId: Id) => void;
}

const GroupHead = memo(function GroupHead({ group, isCollapsed, onToggle }: GroupHeadProps) {
  const styles = useStyled(makeStyles);
  const { id, name, defaultTaskProps } = group;
  const buttons = useMemo(() => {
    const isPersonal = id === 'personal';
    const createTask = () =>
      showModal(
        taskCreate({
          defaultValues: defaultTaskProps,
          hiddenFields: isPersonal ? ['project'] : [],
          withPersonal: isPersonal,
        }),
      );
    return (
      <GroupButtons
        name={name}
        isCollapsed={isCollapsed}
        onToggle={() => onToggle(id)}
        onTaskCreate={createTask}
      />
    );
  }, [id, name, defaultTaskProps, isCollapsed, onToggle]);
  return (
    <View style={styles.head}>
      <TaskGroupHead
        // The list uses its rows again: an open menu must not go on in the next group.
        key={id}
        id={id}
        type={group.groupType}
        name={name}
        isStatic={group.static}
        color={group.color}
        projectId={group.project}
        tasks={group.tasks}
        isCompletition={id === 'completed'}
        rollup={group.rollup}
        assignees={group.assignees}
        milestone={group.milestone}
        fullWidth
        accessoryRight={buttons}
      />
    </View>
  );
});

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    head: { minHeight: 48, paddingHorizontal: 3, backgroundColor: theme['background-basic-color-2'] },
  });
