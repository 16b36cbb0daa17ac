import { memo, useMemo, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { useSelector } from 'react-redux';
import { alreadyTold } from '@/core/errors';
import type { Theme } from '@/core/theme';
import { useFetchedList } from '@/domain/fetch_missing';
import { useIsHidden } from '@/domain/hidden_resources';
import { fetchMilestone } from '@/domain/milestones/actions';
import { useMilestone } from '@/domain/milestones/hooks';
import { getMilestoneProgress } from '@/domain/milestones/statistics';
import { useCanUser } from '@/domain/permissions/can_user';
import { fetchTasks, updateTask } from '@/domain/tasks/actions';
import { makeGetCompletedTasks, makeGetMilestoneTasks, makeGetOpenTasks } from '@/domain/tasks/selectors';
import { modalStack, taskSingle, type ScreenProps } from '@/navigation/layouts';
import { dismissModal, showModal } from '@/navigation/openers';
import type { MILESTONE_SINGLE } from '@/navigation/screens';
import type { Id, MilestoneRecord, TaskRecord } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { TaskListItem } from '@/tasks/list/task_row';
import { Failed } from '@/ui/failed';
import { InlineAddInput } from '@/shared/inline_add_input';
import { KeyboardAvoidingContainer } from '@/ui/keyboard_avoiding_container';
import { List, ListItemPlaceholder } from '@/ui/list';
import { NoEntries } from '@/ui/no_entries';
import { useStyled } from '@/ui/use_styled';
import { useTopBarButton } from '@/ui/use_top_bar_button';
import { SectionHeading } from '../section_heading';
import { addTaskToMilestone } from './add_task';
import { MilestoneFields } from './milestone_fields';

const NOT_SHOWN = 'This milestone is not shown to you any more.';

/** A milestone with its tasks. */
export function MilestoneSingleScreen({ milestoneId, componentId }: ScreenProps<typeof MILESTONE_SINGLE>) {
  const styles = useStyled(makeStyles);
  useTopBarButton(componentId, 'dismiss', () => void dismissModal(componentId));
  const milestone = useMilestone(milestoneId);
  const isHidden = useIsHidden();
  const draw = () => {
    if (milestone?.refused) return <NoEntries text={NOT_SHOWN} />;
    if (milestone?.removed) return <NoEntries text="This milestone has been removed." />;
    if (milestone?.error)
      return (
        <Failed
          text="The milestone could not be loaded."
          tryAgain={() => void fetchMilestone(milestoneId).catch(alreadyTold)}
        />
      );
    if (!milestone?.project) return <ListItemPlaceholder count={6} />;
    if (isHidden(milestone)) return <NoEntries text={NOT_SHOWN} />;
    return <Milestone milestone={milestone} />;
  };
  return (
    <SafeAreaView edges={['bottom']} style={styles.screen}>
      {draw()}
    </SafeAreaView>
  );
}

const getTasks = makeGetMilestoneTasks();
const getOpenTasks = makeGetOpenTasks();
const getCompletedTasks = makeGetCompletedTasks();

/** Stands among the tasks, between the open and the completed ones. */
const TOGGLE = { id: 'toggle' } as const;

function Milestone({ milestone }: { milestone: MilestoneRecord }) {
  const { id } = milestone;
  const styles = useStyled(makeStyles);
  const tasks = useSelector((state: RootState) => getTasks(state.tasks.items, id));
  const open = getOpenTasks(tasks);
  const completed = getCompletedTasks(tasks);
  const progress = useFetchedList(
    (state) => state.tasks.fetchInfo.milestone?.[id],
    () => fetchTasks({ milestoneId: id }),
  );
  const [showCompleted, setShowCompleted] = useState(false);
  const canCreate = useCanUser('createTask');

  const rows = useMemo<(TaskRecord | typeof TOGGLE)[]>(
    () => [...open, ...(completed.length ? [TOGGLE] : []), ...(showCompleted ? completed : [])],
    [open, completed, showCompleted],
  );
  const isLoaded = progress.status === 'loaded';
  const done = isLoaded
    ? Math.round((completed.length / (open.length + completed.length || 1)) * 100)
    : getMilestoneProgress(milestone);

  return (
    <KeyboardAvoidingContainer>
      <List
        items={rows}
        progress={progress}
        what="tasks"
        placeholder={<ListItemPlaceholder count={3} />}
        empty={<Text style={styles.none}>No tasks yet</Text>}
        header={
          <>
            <MilestoneFields milestone={milestone} progress={done} />
            <SectionHeading>Tasks</SectionHeading>
          </>
        }
        renderItem={({ item }) =>
          item === TOGGLE ? (
            <CompletedToggle
              count={completed.length}
              isOpen={showCompleted}
              onPress={() => setShowCompleted(!showCompleted)}
            />
          ) : (
            <TaskRow task={item} isFirst={item === open[0] || item === completed[0]} />
          )
        }
        refresh={() => fetchTasks({ milestoneId: id }).catch(alreadyTold)}
      />
      {canCreate && <AddTask milestone={milestone} />}
    </KeyboardAvoidingContainer>
  );
}

/** Below the list rather than in it: of a thousand tasks it is as near as of one, and its text stays. */
function AddTask({ milestone }: { milestone: MilestoneRecord }) {
  const styles = useStyled(makeStyles);
  return (
    <View style={styles.add}>
      <InlineAddInput
        ownerId={milestone.id}
        placeholder="Add a new task…"
        onSubmit={(name) => addTaskToMilestone(milestone, name)}
      />
    </View>
  );
}

interface CompletedToggleProps {
  count: number;
  isOpen: boolean;
  onPress: () => void;
}

function CompletedToggle({ count, isOpen, onPress }: CompletedToggleProps) {
  const styles = useStyled(makeStyles);
  return (
    <Pressable role="button" aria-expanded={isOpen} onPress={onPress} style={styles.toggle}>
      <Text style={styles.toggleText}>
        {isOpen ? 'Hide Completed Tasks' : `Show ${count} Completed Task${count === 1 ? '' : 's'}`}
      </Text>
    </Pressable>
  );
}

const openTask = (taskId: Id) => showModal(modalStack(taskSingle({ taskId, standalone: true })));
const setCompleted = (completed: boolean) => (taskId: Id, task_group?: Id) =>
  void updateTask(taskId, { completed, task_group }).catch(alreadyTold);
const complete = setCompleted(true);
const reopen = setCompleted(false);

/** A change to one task draws its row alone. */
const TaskRow = memo(function TaskRow({ task, isFirst }: { task: TaskRecord; isFirst: boolean }) {
  return (
    <TaskListItem
      id={task.id}
      name={task.name}
      isFirst={isFirst}
      completed={task.completed}
      completedBy={task.completed_by}
      dueDate={task.due_date}
      niceId={task.nice_id}
      taskGroup={task.task_group}
      labels={task.labels}
      projectId={task.project}
      users={task.assignees}
      onPress={openTask}
      onComplete={complete}
      onUncomplete={reopen}
    />
  );
});

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    screen: { flex: 1, backgroundColor: theme['background-basic-color-1'] },
    none: { marginHorizontal: 16, marginVertical: 8, fontSize: 15, color: theme['text-hint-color'] },
    add: {
      paddingHorizontal: 16,
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: theme['border-basic-color-5'],
    },
    toggle: { minHeight: 44, justifyContent: 'center', paddingHorizontal: 16 },
    toggleText: { fontSize: 15, fontWeight: '500', color: theme['text-primary-color'] },
  });
