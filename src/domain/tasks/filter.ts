import { weakMapMemoize } from 'reselect';
import { type DateRange, isInRange, testTaskDueDateFilter } from '@/domain/tasks/dates';
import { getTasksParentsMap } from '@/domain/tasks/families';
import type { Id, ProjectRecord, TaskRecord, TasksViewFilter, UserRecord } from '@/store/records';

/** As the app's screens fill it in: a choice of one may come without a list around it. */
export type TaskFilter = Omit<TasksViewFilter, 'milestone' | 'label' | 'dueDate'> & {
  milestone?: Id | Id[];
  label?: Id | Id[];
  dueDate?: DateRange;
};
type FieldFilter = NonNullable<TaskFilter['fields']>[string];

// The filter runs once for each task of a screen; what all of them share is worked out once.
const getParents = weakMapMemoize(getTasksParentsMap);
const getIdsWithLabel = weakMapMemoize(
  (users: readonly UserRecord[], label: Id) =>
    new Set(users.filter(({ labels }) => labels?.includes(label)).map(({ id }) => id)),
);

const isOneOf = (wanted: Id | readonly Id[], id: Id | null | undefined) =>
  typeof wanted === 'string' ? wanted === id : id != null && wanted.includes(id);
const hasOneOf = (wanted: Id | readonly Id[], ids: readonly Id[] | undefined) =>
  !!ids?.some((id) => isOneOf(wanted, id));

/** The task, if it passes all that the filter sets. An empty choice sets nothing. */
export function filterTask(
  task: TaskRecord | null | undefined,
  filter: TaskFilter,
  users: readonly UserRecord[] | null | undefined,
  tasks: readonly TaskRecord[],
  project?: ProjectRecord | null,
): TaskRecord | undefined {
  const { term, user, milestone, label, userLabel, dueDate, fields } = filter;
  const passes =
    task &&
    (!term || hasTerm(task, term.toLowerCase())) &&
    (!filter.project || task.project === filter.project) &&
    (!user?.length || (user === 'unassigned' ? !task.assignees?.length : hasOneOf(user, task.assignees))) &&
    (!milestone?.length || isOneOf(milestone, getMilestoneId(task, tasks))) &&
    (!label?.length || hasOneOf(label, task.labels)) &&
    (!userLabel ||
      (!!users?.length && !!task.assignees?.some((id) => getIdsWithLabel(users, userLabel).has(id)))) &&
    (!(dueDate?.start || dueDate?.end) || testTaskDueDateFilter(dueDate, task)) &&
    Object.values(fields ?? {}).every((field) => testTaskFieldFilter(field, task, project));
  return passes ? task : undefined;
}

function hasTerm(task: TaskRecord, term: string) {
  const texts = [task.name, task.nice_id, ...(task.fields ?? []).map(({ value }) => value)];
  return texts.some((text) =>
    String(text || '')
      .toLowerCase()
      .includes(term),
  );
}

/** A subtask without a milestone is in that of its parent. */
function getMilestoneId(task: TaskRecord, tasks: readonly TaskRecord[]) {
  return task.milestone || (task.task ? getParents(tasks).get(task.task)?.milestone : undefined);
}

function testTaskFieldFilter(
  filter: FieldFilter | null | undefined,
  task: TaskRecord,
  project?: ProjectRecord | null,
) {
  if (!filter) return false;
  const hasId = ({ id }: { id: Id }) => id === filter.id;
  const field = task.fields?.find(hasId) ?? project?.fields?.find(hasId);
  if (!field) return false;

  const { value } = field;
  const wanted = filter.value;
  if (filter.type === 'date' && (typeof value === 'number' || typeof value === 'string') && isRange(wanted)) {
    return isInRange(value, wanted);
  }
  if (filter.type === 'user' && Array.isArray(value)) {
    return Array.isArray(wanted) && value.some((id) => wanted.includes(id));
  }
  return String(value) === String(wanted); // a number may be stored as text
}

const isRange = (value: unknown): value is DateRange =>
  typeof value === 'object' && value !== null && !Array.isArray(value);
