import type { CustomFieldRecord, ProjectRecord, TaskRecord, UserRecord } from '@/store/records';
import { byId, collect, DERIVED, makeGetOwner, type NewGroup, type Tasks } from './collect';
import type { TaskProps, ViewTaskGroup } from './group';
import { sortTaskGroupsByName } from './sort';

interface Options {
  baseProps?: TaskProps;
  projects?: readonly (ProjectRecord | undefined)[];
  field: CustomFieldRecord;
  users: readonly UserRecord[];
  /** names the groups of a date field */
  formatDate: (date: string | number) => string;
  unassigned: string;
}

/** Zero is a value; a box that isn't ticked is none. */
const isSet = (value: unknown) => value !== undefined && value !== null && value !== '' && value !== false;

/** By the value of a custom field. A task without one of its own goes by that of its project. */
export function getCustomFieldTaskGroups(
  tasks: Tasks,
  { baseProps, projects = [], field, users, formatDate, unassigned }: Options,
): ViewTaskGroup[] {
  const knownProjects = byId(projects);
  const knownUsers = byId(users);
  const getOwner = makeGetOwner(tasks);

  const find = (record: TaskRecord | ProjectRecord | undefined) =>
    record?.fields?.find(({ id }) => id === field.id);
  const getEntry = (task: TaskRecord) => {
    const own = find(task);
    const project = own ? undefined : knownProjects.get(task.project || getOwner(task).project || '');
    const value = (own ?? find(project))?.value;
    const first = Array.isArray(value) ? value[0] : value;
    return { value, key: isSet(first) ? String(first) : 'unassigned', project };
  };

  const getName = (key: string) => {
    if (field.type === 'date') return formatDate(Number(key) || key);
    if (field.type === 'user') return knownUsers.get(key)?.name || 'Removed User';
    return key;
  };

  const groups = collect(
    tasks,
    (task) => getEntry(task).key,
    (id, task): NewGroup => {
      if (id === 'unassigned') {
        return {
          ...DERIVED,
          id,
          name: unassigned,
          defaultTaskProps: { fields: [], ...baseProps },
          taskProps: { fields: [] },
        };
      }
      const { value, project } = getEntry(task);
      const taskProps = project ? { project: project.id } : { fields: [{ id: field.id, value }] };
      return {
        ...DERIVED,
        id,
        name: getName(id),
        color: field.options?.find((option) => option.value === id)?.color,
        defaultTaskProps: { ...taskProps, ...baseProps },
        taskProps,
      };
    },
  );
  return sortTaskGroupsByName(groups);
}
