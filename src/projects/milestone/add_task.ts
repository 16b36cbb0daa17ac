import { createAlert } from '@/core/alerts';
import { trackEvent } from '@/core/tracking';
import { fetchTaskGroups } from '@/domain/task_groups/actions';
import { makeGetSortedActiveProjectTaskGroups } from '@/domain/task_groups/selectors';
import { createTask } from '@/domain/tasks/actions';
import { store } from '@/store';
import type { Id, MilestoneRecord } from '@/store/records';

const getTaskGroups = makeGetSortedActiveProjectTaskGroups();

/** The project's first list that belongs to no other milestone. */
async function findList(projectId: Id, milestoneId: Id): Promise<Id | undefined> {
  const lists = store.getState().taskGroups.fetchInfo.project[projectId];
  // Lists that are on their way, or that could not be loaded, don't mean that there are none.
  if (!lists?.fetched || lists.error) await fetchTaskGroups({ projectId });
  return getTaskGroups(store.getState().taskGroups.items, projectId).find(
    ({ milestone }) => !milestone || milestone === milestoneId,
  )?.id;
}

/** Rejects when the task hasn't been made; the user has been told why. */
export async function addTaskToMilestone({ id, project = '' }: MilestoneRecord, name: string): Promise<void> {
  const task_group = await findList(project, id);
  if (!task_group) {
    createAlert('error', 'No available task lists in the project', { duration: 5000 });
    throw new Error('A task needs a list');
  }
  await createTask({ name, milestone: id, project, task_group });
  void trackEvent('TASK.CREATE', { via: 'Milestone Single' });
}
