import { useSelector } from 'react-redux';
import { makeGetNonArchivedTasks } from '@/domain/tasks/selectors';
import type { RootState } from '@/store/root_reducer';
import { TasksScreenMain } from './tasks_screen';
import { useTeamRecords } from './use_team_records';
import { useTasksViewsReady } from './view/auto_save';
import { TasksViewProvider } from './view/provider';

const getTasks = makeGetNonArchivedTasks();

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
  const tasks = useSelector((state: RootState) => getTasks(state.tasks.items));
  const records = useTeamRecords();
  return (
    <TasksScreenMain
      tasksScreenType="team"
      componentId={componentId}
      tasks={tasks}
      selectedProjects={records.projects}
      {...records}
    />
  );
}
