import { weakMapMemoize } from 'reselect';
import { makeFindRecord, makeListSelector } from '@/domain/list_selector';
import type { Order } from '@/domain/order';
import { toPosition } from '@/domain/sorting';
import type { Id, TaskGroupRecord, TaskRecord } from '@/store/records';

type TaskGroups = readonly TaskGroupRecord[];
type MaybeId = Id | null | undefined;

const byPosition: Order<TaskGroupRecord> = { getNumber: ({ order }) => toPosition(order) };
const isActive = (group: TaskGroupRecord) => !group.removed && !group.archived;
const isOfProject = (projectId: MaybeId) => (group: TaskGroupRecord) =>
  projectId && group.project === projectId && isActive(group);
const isOfProjects = (projectIds: readonly Id[]) => (group: TaskGroupRecord) =>
  projectIds.includes(group.project ?? '') && isActive(group);

const findTaskGroup = makeFindRecord<TaskGroupRecord>((group, id) => group.id === id);
const getOfProject = makeListSelector(isOfProject);
const getSortedOfProject = makeListSelector(isOfProject, byPosition);
const getSortedOfProjects = makeListSelector(isOfProjects, byPosition);
const getActive = makeListSelector(() => isActive);
const getSortedActive = makeListSelector(() => isActive, byPosition);

/** The list with that id, whatever its state. */
export const makeGetTaskGroup = () => findTaskGroup;

// All others leave out removed and archived lists.
export const makeGetActiveProjectTaskGroups = () => getOfProject;
export const makeGetSortedActiveProjectTaskGroups = () => getSortedOfProject;
export const makeGetActiveTaskGroups = () => getActive;
export const makeGetSortedActiveTaskGroups = () => getSortedActive;
export const makeGetActiveProjectsTaskGroups = () => getSortedOfProjects;

const getGroupIds = weakMapMemoize(
  (tasks: readonly TaskRecord[]) => new Set(tasks.map(({ task_group }) => task_group)),
);
const getSortedWithTasks = weakMapMemoize(
  (groups: TaskGroups, tasks: readonly TaskRecord[], projectId: MaybeId): TaskGroups =>
    getSortedOfProject(groups, projectId).filter(({ id }) => getGroupIds(tasks).has(id)),
);
/** Only lists that hold one of the given tasks, in whatever state that is. */
export const makeGetSortedActiveProjectTaskGroupsWithTasks = () => getSortedWithTasks;
