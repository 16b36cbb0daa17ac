import { useContext, useEffect, useMemo, useState } from 'react';
import { useSelector } from 'react-redux';
import { getTokenParam } from '@/core/device';
import { useFetchedList } from '@/domain/fetch_missing';
import { NO_ITEMS } from '@/domain/list_selector';
import { fetchTasks } from '@/domain/tasks/actions';
import {
  makeGetSortedCompletedUserTasksAndSubtasksWithPersonal,
  makeGetSortedOpenUserTasksAndSubtasksWithPersonal,
} from '@/domain/tasks/selectors';
import { useCurrentUserId } from '@/domain/users/hooks';
import type { Id, TaskRecord } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { UserTasksFetcher } from '@/tasks/fetchers';
import { TasksScreenMain } from '@/tasks/tasks_screen';
import { useTeamRecords } from '@/tasks/use_team_records';
import { useTasksViewsReady } from '@/tasks/view/auto_save';
import { TasksViewContext } from '@/tasks/view/context';
import { TasksViewProvider } from '@/tasks/view/provider';

const getOpenTasks = makeGetSortedOpenUserTasksAndSubtasksWithPersonal();
const getCompletedTasks = makeGetSortedCompletedUserTasksAndSubtasksWithPersonal();

/** The user's tasks in all projects, with the personal ones. */
export function MyTasksScreen({ componentId }: { componentId: string }) {
  usePersonalTasks();
  const isReady = useTasksViewsReady();
  // The token knows who the user is before the user's record is there.
  const teamToken = useSelector(({ auth }: RootState) => auth.teamToken);
  const userId = useMemo(() => getTokenParam(teamToken, 'member_id'), [teamToken]);
  return (
    <>
      <UserTasksFetcher userId={userId} />
      {isReady ? (
        <TasksViewProvider type="myTasks" screenType="user" autoSaveEnabled>
          <MyTasks componentId={componentId} />
        </TasksViewProvider>
      ) : (
        <TasksScreenMain tasksScreenType="user" componentId={componentId} placeholder />
      )}
    </>
  );
}

/** They are in no project's list. */
export const usePersonalTasks = () =>
  useFetchedList(
    ({ tasks }) => tasks.fetchInfo['personal-open'],
    () => fetchTasks({ type: 'personal' }),
  );

function useCompletedPersonalTasks() {
  const { showCompleted } = useContext(TasksViewContext).config;
  useFetchedList(
    ({ tasks }) => !!showCompleted && tasks.fetchInfo['personal-completed'],
    () => fetchTasks({ type: 'personal', completed: true }),
  );
}

/** On a bad connection the other tasks don't wait any longer. */
const LONGEST_WAIT_MS = 2000;

/**
 * The column of the personal tasks stands first. Coming later than the others, it would push them aside on a phone, and
 * stay out of sight in a browser.
 */
function useIsComplete(): boolean {
  const haveCome = useSelector(({ tasks }: RootState) => !!tasks.fetchInfo['personal-open']?.fetched);
  const [isComplete, setComplete] = useState(haveCome);
  if (haveCome && !isComplete) setComplete(true); // for good, whatever is fetched again
  useEffect(() => {
    const timer = setTimeout(() => setComplete(true), LONGEST_WAIT_MS);
    return () => clearTimeout(timer);
  }, []);
  return isComplete;
}

/** The same list until other projects come in. */
function useProjectIds(tasks: readonly TaskRecord[]): readonly Id[] {
  const ids = [...new Set(tasks.flatMap(({ project }) => project || []))].join();
  return useMemo(() => (ids ? ids.split(',') : NO_ITEMS), [ids]);
}

function MyTasks({ componentId }: { componentId: string }) {
  const userId = useCurrentUserId();
  const tasks = useSelector((state: RootState) => getOpenTasks(state.tasks.items, userId));
  const completedTasks = useSelector((state: RootState) => getCompletedTasks(state.tasks.items, userId));
  const isComplete = useIsComplete();
  useCompletedPersonalTasks();
  return (
    <TasksScreenMain
      tasksScreenType="user"
      componentId={componentId}
      userId={userId}
      tasks={isComplete ? tasks : undefined}
      completedTasks={completedTasks}
      selectedProjects={useProjectIds(tasks)}
      {...useTeamRecords()}
    />
  );
}
