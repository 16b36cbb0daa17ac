import { useFetchedRecord } from '@/domain/fetch_missing';
import { useMilestone } from '@/domain/milestones/hooks';
import { getMilestoneType } from '@/domain/milestones/statistics';
import { fetchTask } from '@/domain/tasks/actions';
import { makeGetTask } from '@/domain/tasks/selectors';
import type { Id, TaskRecord } from '@/store/records';
import type { RootState } from '@/store/root_reducer';

const getTask = makeGetTask();
const findTask = ({ tasks }: RootState, id: Id) => getTask(tasks.items, id);

/** The task with that id or nice id; fetched when it is missing. Null without an id. */
export function useTask(taskId: Id | null | undefined, skipFetch?: boolean): TaskRecord | null | undefined {
  const task = useFetchedRecord(taskId, findTask, fetchTask, skipFetch);
  return taskId ? task : null;
}

/** Whether a task must wait for another task or milestone, and for which. */
export type DependencyLock = [isLocked: boolean, blocker: { type: 'task' | 'milestone'; id: Id } | null];

const FREE: DependencyLock = [false, null];

/**
 * A task waits for the task that it depends on, and for the milestone that its own milestone depends on. One that
 * is still loading locks too, one that could not be loaded doesn't: the user could never finish it.
 */
export function useIsDependant(taskId: Id | null | undefined): DependencyLock {
  const task = useTask(taskId);
  const dependency = useTask(task?.dependency);
  const milestone = useMilestone(task?.milestone);
  const milestoneDependency = useMilestone(milestone?.dependency);

  if (
    milestoneDependency &&
    !milestoneDependency.error &&
    getMilestoneType(milestoneDependency) !== 'completed'
  ) {
    return [true, { type: 'milestone', id: milestoneDependency.id }];
  }
  if (dependency && !dependency.error && !dependency.completed) {
    return [true, { type: 'task', id: dependency.id }];
  }
  return FREE;
}
