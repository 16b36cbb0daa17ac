import { useSelector } from 'react-redux';
import { makeGetCustomFields } from '@/domain/custom_fields/selectors';
import { NO_ITEMS } from '@/domain/list_selector';
import { useCurrentUserRoleId } from '@/domain/permissions/provider';
import { makeGetSortedActiveProjects } from '@/domain/projects/selectors';
import { useOtherLabels, useUserLabels } from '@/domain/labels';
import type { RootState } from '@/store/root_reducer';

const getActiveProjects = makeGetSortedActiveProjects();
const getCustomFields = makeGetCustomFields();

/** What the tasks of a screen that spans all projects can belong to, as the task screen takes it. */
export function useTeamRecords() {
  const { data: labels = NO_ITEMS } = useOtherLabels();
  const { data: userLabels = NO_ITEMS } = useUserLabels();
  const roleId = useCurrentUserRoleId();
  return {
    projects: useSelector((state: RootState) => getActiveProjects(state.projects.items)),
    milestones: useSelector((state: RootState) => state.milestones.items),
    taskGroups: useSelector((state: RootState) => state.taskGroups.items),
    milestonesFetched: useSelector((state: RootState) => state.milestones.fetchInfo.project),
    taskGroupsFetched: useSelector((state: RootState) => state.taskGroups.fetchInfo.project),
    customFields: useSelector((state: RootState) => getCustomFields(state.customFields.items, roleId)),
    screenUsers: useSelector((state: RootState) => state.users.items),
    labels,
    userLabels,
  };
}
