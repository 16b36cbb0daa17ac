import { useSelector } from 'react-redux';
import { makeGetCustomFields } from '@/domain/custom_fields/selectors';
import { NO_ITEMS } from '@/domain/list_selector';
import { makeGetSortedActiveProjectLists } from '@/domain/milestones/selectors';
import { useCurrentUserRoleId } from '@/domain/permissions/provider';
import { useResolvedProjectUsers } from '@/domain/projects/hooks';
import { makeGetSortedActiveProjectTaskGroups } from '@/domain/task_groups/selectors';
import {
  makeGetSortedActiveProjectTasksAndSubtasks,
  makeGetSortedArchivedProjectTasks,
  makeGetSortedCompletedProjectTasksAndSubtasks,
} from '@/domain/tasks/selectors';
import { useOtherLabels, useUserLabels } from '@/domain/labels';
import type { RootState } from '@/store/root_reducer';
import { TasksScreenMain } from '@/tasks/tasks_screen';
import { useTasksViewsReady } from '@/tasks/view/auto_save';
import { TasksViewProvider } from '@/tasks/view/provider';
import type { ProjectModuleProps } from './project_screen';
import { useModuleStar } from './use_module_star';

const getMilestones = makeGetSortedActiveProjectLists();
const getTaskGroups = makeGetSortedActiveProjectTaskGroups();
const getOpenTasks = makeGetSortedActiveProjectTasksAndSubtasks();
const getCompletedTasks = makeGetSortedCompletedProjectTasksAndSubtasks();
const getArchivedTasks = makeGetSortedArchivedProjectTasks();
const getCustomFields = makeGetCustomFields();

/** The tasks of a project, shown as the user left them. */
export function ProjectTasksScreen({ projectId, componentId }: ProjectModuleProps) {
  useModuleStar(componentId, projectId, 'tasks');
  const place = { tasksScreenType: 'project', projectId, componentId } as const;
  if (!useTasksViewsReady(projectId)) return <TasksScreenMain {...place} placeholder />;
  return (
    <TasksViewProvider type="project" screenType="project" projectId={projectId} autoSaveEnabled>
      <ProjectTasks {...place} />
    </TasksViewProvider>
  );
}

type Place = { tasksScreenType: 'project'; projectId: string; componentId: string };

function ProjectTasks(place: Place) {
  const { projectId } = place;
  const tasks = useSelector((state: RootState) => getOpenTasks(state.tasks.items, projectId));
  const completedTasks = useSelector((state: RootState) => getCompletedTasks(state.tasks.items, projectId));
  const archivedTasks = useSelector((state: RootState) => getArchivedTasks(state.tasks.items, projectId));
  const milestones = useSelector((state: RootState) => getMilestones(state.milestones.items, projectId));
  const taskGroups = useSelector((state: RootState) => getTaskGroups(state.taskGroups.items, projectId));
  const roleId = useCurrentUserRoleId();
  const customFields = useSelector((state: RootState) =>
    getCustomFields(state.customFields.items, roleId, 'task', projectId),
  );
  const { data: labels = NO_ITEMS } = useOtherLabels();
  const { data: userLabels = NO_ITEMS } = useUserLabels();
  return (
    <TasksScreenMain
      {...place}
      tasks={tasks}
      completedTasks={completedTasks}
      archivedTasks={archivedTasks}
      milestones={milestones}
      taskGroups={taskGroups}
      milestonesFetched={useSelector((state: RootState) => state.milestones.fetchInfo.project)}
      taskGroupsFetched={useSelector((state: RootState) => state.taskGroups.fetchInfo.project)}
      customFields={customFields}
      screenUsers={useResolvedProjectUsers(projectId)}
      labels={labels}
      userLabels={userLabels}
    />
  );
}
