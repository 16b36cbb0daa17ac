import { startTransition, useContext, useOptimistic } from 'react';
import { StyleSheet, View } from 'react-native';
import type {
  CustomFieldRecord,
  Id,
  LabelRecord,
  MilestoneRecord,
  TaskRecord,
  UserRecord,
} from '@/store/records';
import type { TasksScreenType } from '../screen_groups';
import { changeFilterItem } from '../view/config';
import { TasksViewContext, type TasksViewContextValue } from '../view/context';
import { CustomDateFilter, DropdownFilter, DueDateFilter } from './field_pills';
import { AssigneesFilter, LabelsFilter, MilestonesFilter, ProjectsFilter, UserLabelsFilter } from './pills';

export { FilterActionItem } from './action_item';

interface TasksFilterProps {
  /** the screen's tasks before filtering */
  tasks?: readonly TaskRecord[];
  screenUsers?: readonly UserRecord[];
  /** they give the lists their order */
  milestones?: readonly MilestoneRecord[];
  projectId?: Id;
  tasksScreenType: TasksScreenType;
  /** for somebody from outside, who sees no people and no lists */
  isPublic?: boolean;
  dueDateDisabled?: boolean;
  labels?: readonly LabelRecord[];
  userLabels?: readonly LabelRecord[];
  customFields?: readonly CustomFieldRecord[];
}

const WITH_PEOPLE: readonly TasksScreenType[] = ['project', 'projectCalendar', 'team', 'workloads'];
const WITH_LISTS: readonly TasksScreenType[] = ['project', 'projectCalendar', 'team'];

/** The conditions of the filter panel. Each offers only what the screen's tasks hold. */
export function TasksFilter({
  tasks = [],
  screenUsers = [],
  milestones = [],
  tasksScreenType,
  isPublic,
  dueDateDisabled,
  labels = [],
  userLabels = [],
  customFields = [],
}: TasksFilterProps) {
  const { filter: applied, configViewType, setFilterItem } = useContext(TasksViewContext);
  // A choice shows at once, and the next one adds to it, while thousands of tasks are still being grouped.
  const [filter, show] = useOptimistic(applied);
  const onChange: TasksViewContextValue['setFilterItem'] = (key, value, field) =>
    startTransition(() => {
      show((shown) => changeFilterItem(shown, key, value, field));
      setFilterItem(key, value, field);
    });
  const hasPeople = !isPublic && WITH_PEOPLE.includes(tasksScreenType);
  const hasLists = !isPublic && WITH_LISTS.includes(tasksScreenType);
  return (
    <View style={styles.pills}>
      <ProjectsFilter value={filter.project} tasks={tasks} onChange={onChange} />
      {hasPeople && (
        <AssigneesFilter value={filter.user} tasks={tasks} users={screenUsers} onChange={onChange} />
      )}
      {!dueDateDisabled && configViewType !== 'calendar' && (
        <DueDateFilter value={filter.dueDate} onChange={onChange} />
      )}
      {hasLists && (
        <MilestonesFilter
          value={filter.milestone}
          tasks={tasks}
          milestones={milestones}
          onChange={onChange}
        />
      )}
      <LabelsFilter value={filter.label} tasks={tasks} labels={labels} onChange={onChange} />
      {hasLists && (
        <UserLabelsFilter
          value={filter.userLabel}
          users={screenUsers}
          labels={userLabels}
          onChange={onChange}
        />
      )}
      {customFields.map((field) => {
        const props = { field, value: filter.fields?.[field.id]?.value, onChange };
        if (field.type === 'date') return <CustomDateFilter key={field.id} {...props} />;
        return field.type === 'dropdown' && <DropdownFilter key={field.id} {...props} tasks={tasks} />;
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: 5, paddingHorizontal: 16, paddingVertical: 12 },
});
