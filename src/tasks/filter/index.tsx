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
import { offersCondition } from '../view/conditions';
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
  const offers = (condition: 'user' | 'milestone' | 'userLabel') =>
    !isPublic && offersCondition(tasksScreenType, condition);
  return (
    <View style={styles.pills}>
      <ProjectsFilter value={filter.project} tasks={tasks} onChange={onChange} />
      {offers('user') && (
        <AssigneesFilter value={filter.user} tasks={tasks} users={screenUsers} onChange={onChange} />
      )}
      {!dueDateDisabled && configViewType !== 'calendar' && (
        <DueDateFilter value={filter.dueDate} onChange={onChange} />
      )}
      {offers('milestone') && (
        <MilestonesFilter
          value={filter.milestone}
          tasks={tasks}
          milestones={milestones}
          onChange={onChange}
        />
      )}
      <LabelsFilter value={filter.label} tasks={tasks} labels={labels} onChange={onChange} />
      {offers('userLabel') && (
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
