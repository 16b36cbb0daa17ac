import { useEffect, useEffectEvent } from 'react';
import { useSelector } from 'react-redux';
import { useFetchedList } from '@/domain/fetch_missing';
import { useNonHiddenResources } from '@/domain/hidden_resources';
import { fetchTaskGroups } from '@/domain/task_groups/actions';
import { makeGetSortedActiveProjectTaskGroups } from '@/domain/task_groups/selectors';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { ChoiceMenu, type MenuController } from '@/ui/menu';
import { Select } from '@/ui/select';
import type { ProvideController } from '@/ui/use_controller';

export interface TaskGroupSelectProps {
  projectId?: Id | null;
  /** a select that shows the chosen list, in place of a menu that its controller opens */
  useSelect?: boolean;
  selected?: Id | null;
  /** takes the project's first list as long as none is selected */
  autoSelect?: boolean;
  onSelect: (taskGroup: { id: Id }) => void;
  provideController?: ProvideController<MenuController>;
  /** of the menu */
  title?: string;
}

const getGroups = makeGetSortedActiveProjectTaskGroups();

/** Lets the user choose one of a project's task lists. */
export function TaskGroupSelect({
  projectId,
  useSelect,
  selected,
  autoSelect,
  onSelect,
  provideController,
  title = 'Status',
}: TaskGroupSelectProps) {
  const groups = useNonHiddenResources(
    useSelector(({ taskGroups }: RootState) => getGroups(taskGroups.items, projectId)),
  );
  const progress = useFetchedList(
    ({ taskGroups }) => (projectId ? taskGroups.fetchInfo.project[projectId] : false),
    () => fetchTaskGroups({ projectId: projectId! }),
  );
  const fetched = progress.status !== 'loading';

  const selectFirst = useEffectEvent(() => {
    if (autoSelect && fetched && groups[0] && !selected) onSelect(groups[0]);
  });
  useEffect(() => selectFirst(), [autoSelect, fetched]);

  const list = {
    options: groups.map(({ id, name = '' }) => ({ id, text: name })),
    progress,
    selected: selected ?? undefined,
    onSelect,
  };
  if (useSelect) return <Select label="Status" {...list} />;
  return <ChoiceMenu title={title} provideController={provideController} {...list} />;
}
