import { useSelector } from 'react-redux';
import { NO_ITEMS } from '@/domain/list_selector';
import { makeGetSortedActiveProjects } from '@/domain/projects/selectors';
import { makeGetNonArchivedTasks } from '@/domain/tasks/selectors';
import { useOtherLabels, useUserLabels } from '@/realtime/labels';
import type { RootState } from '@/store/root_reducer';
import { TasksScreenMain } from './tasks_screen';
import { useTasksViewsReady } from './view/auto_save';
import { TasksViewProvider } from './view/provider';

const getActiveProjects = makeGetSortedActiveProjects();
const getTasks = makeGetNonArchivedTasks();

/** The tasks of all active projects of the team. */
export function AllTasksScreen({ componentId }: { componentId: string }) {
  if (!useTasksViewsReady()) {
    return <TasksScreenMain tasksScreenType="team" componentId={componentId} placeholder />;
  }
  return (
    <TasksViewProvider type="myTasks" autoSaveEnabled>
      <AllTasks componentId={componentId} />
    </TasksViewProvider>
  );
}

function AllTasks({ componentId }: { componentId: string }) {
  const tasks = useSelector((state: RootState) => getTasks(state.tasks.items));
  const projects = useSelector((state: RootState) => getActiveProjects(state.projects.items));
  const milestones = useSelector((state: RootState) => state.milestones.items);
  const taskGroups = useSelector((state: RootState) => state.taskGroups.items);
  const customFields = useSelector((state: RootState) => state.customFields.items);
  const users = useSelector((state: RootState) => state.users.items);
  const { data: labels = NO_ITEMS } = useOtherLabels();
  const { data: userLabels = NO_ITEMS } = useUserLabels();
  return (
    <TasksScreenMain
      tasksScreenType="team"
      componentId={componentId}
      tasks={tasks}
      milestones={milestones}
      taskGroups={taskGroups}
      customFields={customFields}
      screenUsers={users}
      projects={projects}
      selectedProjects={projects}
      labels={labels}
      userLabels={userLabels}
    />
  );
}
