import { useSelector } from 'react-redux';
import {
  makeGetArchivedTasks,
  makeGetCompletedTasks,
  makeGetNonArchivedTasks,
  makeGetOpenTasksWithArchived,
} from '@/domain/tasks/selectors';
import type { RootState } from '@/store/root_reducer';
import { TasksScreenMain } from './tasks_screen';
import { useTeamRecords } from './use_team_records';
import { useTasksViewsReady } from './view/auto_save';
import { TasksViewProvider } from './view/provider';

const getNonArchivedTasks = makeGetNonArchivedTasks();
const getOpenTasks = makeGetOpenTasksWithArchived();
const getCompletedTasks = makeGetCompletedTasks();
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
      completedTasks={getCompletedTasks(tasks)}
      archivedTasks={useSelector((state: RootState) => getArchivedTasks(state.tasks.items))}
      selectedProjects={records.projects}
      {...records}
    />
  );
}
