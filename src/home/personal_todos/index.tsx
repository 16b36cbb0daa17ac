import { useMemo } from 'react';
import { StyleSheet } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { useSelector } from 'react-redux';
import type { Theme } from '@/core/theme';
import { NO_ITEMS } from '@/domain/list_selector';
import { makeGetOpenPersonalTasks } from '@/domain/tasks/selectors';
import { modalStack, taskCreate, taskSingle } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { getPersonalTaskGroup } from '@/tasks/grouping';
import { BusyButton } from '@/ui/busy_button';
import { Failed } from '@/ui/failed';
import { FailedNotice } from '@/ui/failed_notice';
import { MessagePlaceholder } from '@/ui/message_placeholder';
import { NoEntries } from '@/ui/no_entries';
import { useStyled } from '@/ui/use_styled';
import { usePersonalTasks } from '../my_work/tasks';
import { TaskGroupListView } from './task_group_list_view';

const getTasks = makeGetOpenPersonalTasks();

/** The user's open to-dos that belong to no project. */
export function PersonalTodosScreen() {
  const styles = useStyled(makeStyles);
  const progress = usePersonalTasks();
  const tasks = useSelector((state: RootState) => getTasks(state.tasks.items, NO_ITEMS));
  const group = useMemo(() => getPersonalTaskGroup(tasks, 'Personal'), [tasks]);

  const drawContent = () => {
    if (progress.status === 'loading') return <MessagePlaceholder count={8} justifyContent="flex-start" />;
    const text = 'Your to-dos could not be loaded.';
    if (progress.status === 'failed' && !tasks.length)
      return <Failed text={text} tryAgain={progress.tryAgain} />;
    if (!tasks.length)
      return (
        <NoEntries text="There are no tasks assigned to you.">
          <BusyButton onPress={create}>Create Task</BusyButton>
        </NoEntries>
      );
    return (
      <>
        {progress.status === 'failed' && <FailedNotice text={text} tryAgain={progress.tryAgain} />}
        <TaskGroupListView
          id={group.id}
          name={group.name}
          tasks={group.tasks}
          isStatic
          showProjectName
          showCommentsCount={false}
          onTaskOpen={open}
        />
      </>
    );
  };
  return (
    <SafeAreaView edges={['bottom']} style={styles.screen}>
      {drawContent()}
    </SafeAreaView>
  );
}

const create = () => showModal(taskCreate({ hiddenFields: ['project'], withPersonal: true }));

/** A subtask opens its parent, on the list that holds it. */
const open = (id: Id, parentId?: Id | null) =>
  showModal(
    modalStack(
      taskSingle({ taskId: parentId ?? id, tab: parentId ? 'subtasks' : undefined, standalone: true }),
    ),
  );

const makeStyles = (theme: Theme) =>
  StyleSheet.create({ screen: { flex: 1, backgroundColor: theme['background-basic-color-1'] } });
