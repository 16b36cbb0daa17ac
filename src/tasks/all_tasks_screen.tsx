import { useSelector } from 'react-redux';
import {
  makeGetArchivedTasks,
  makeGetDoneTasks,
  makeGetNonArchivedTasks,
  makeGetOpenTasks,
} from '@/domain/tasks/selectors';
import type { RootState } from '@/store/root_reducer';
import { TasksScreenMain } from './tasks_screen';
import { useTeamRecords } from './use_team_records';
import { useTasksViewsReady } from './view/auto_save';
import { TasksViewProvider } from './view/provider';

const getNonArchivedTasks = makeGetNonArchivedTasks();
// What is the user's own comes with My Work, also from archived projects.
const getOpenTasks = makeGetOpenTasks();
const getDoneTasks = makeGetDoneTasks();
const getArchivedTasks = makeGetArchivedTasks();

/** The tasks of all active projects of the team. */
export function AllTasksScreen({ componentId }: { componentId: string }) {
  if (!useTasksViewsReady()) {
    return <TasksScreenMain tasksScreenType="team" componentId={componentId} placeholder />;
  }
  return (
    <TasksViewProvider type="myTasks" screenType="team" autoSaveEnabled>
      <AllTasks componentId={componentId} />
    </TasksViewProvider>
  );
}

function AllTasks({ componentId }: { componentId: string }) {
  const tasks = useSelector((state: RootState) => getNonArchivedTasks(state.tasks.items));
  const records = useTeamRecords();
  return (
    <TasksScreenMain
      tasksScreenType="team"
      componentId={componentId}
      tasks={getOpenTasks(tasks)}
      completedTasks={getDoneTasks(tasks)}
      archivedTasks={useSelector((state: RootState) => getArchivedTasks(state.tasks.items))}
      selectedProjects={records.projects}
      {...records}
    />
  );
}
