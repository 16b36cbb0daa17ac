import { useEffect, useEffectEvent, useMemo } from 'react';
import { useSelector } from 'react-redux';
import { useMilestones } from '@/domain/milestones/hooks';
import { useCanUser } from '@/domain/permissions/can_user';
import { makeGetActiveProjectTaskGroups } from '@/domain/task_groups/selectors';
import type { Id, MilestoneRecord, TaskGroupRecord } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { ChoiceMenu, type MenuController } from '@/ui/menu';
import { Select } from '@/ui/select';
import type { ProvideController } from '@/ui/use_controller';
import { createList } from '../create_list';

export interface MilestoneSelectProps {
  projectId?: Id | null;
  selected?: Id | null;
  /** a select that shows the choice, in place of a menu that its controller opens */
  useSelect?: boolean;
  /** a further, last entry */
  destructiveOption?: { id: string; text: string };
  /** takes the project's first list as long as none is selected */
  autoSelect?: boolean;
  /** gets the chosen entry, also the further one */
  onSelect: (list: { id: Id }) => void;
  provideController?: ProvideController<MenuController>;
  /** of the menu */
  title?: string;
}

type Entry = { id: string; text: string; destructive?: boolean };

const getTaskGroups = makeGetActiveProjectTaskGroups();

const CREATE: Entry = { id: 'create', text: 'Create a List' };

/** A list that stands for a task list goes by that one's name. */
function getEntries(lists: readonly MilestoneRecord[], taskGroups: readonly TaskGroupRecord[]): Entry[] {
  const names = new Map(taskGroups.map(({ id, name }) => [id, name]));
  return lists.flatMap(({ id, name, task_group }) => {
    const text = task_group ? names.get(task_group) : name;
    return text ? [{ id, text }] : [];
  });
}

/** Lets the user choose one of a project's lists and milestones, or make the first one. */
export function MilestoneSelect({
  projectId,
  selected,
  useSelect,
  destructiveOption,
  autoSelect,
  onSelect,
  provideController,
  title = 'List',
}: MilestoneSelectProps) {
  const { data: lists, progress } = useMilestones(projectId, true, true);
  const taskGroups = useSelector((state: RootState) => getTaskGroups(state.taskGroups.items, projectId));
  const fetched = progress.status === 'loaded';
  const canCreate = useCanUser('createMilestone');

  const selectFirst = useEffectEvent(() => {
    if (autoSelect && fetched && lists[0] && !selected) onSelect(lists[0]);
  });
  useEffect(() => selectFirst(), [autoSelect, fetched]);

  const entries = useMemo(() => {
    const last = destructiveOption ? [{ ...destructiveOption, destructive: true }] : [];
    const first = !lists.length && fetched && canCreate ? [CREATE] : [];
    return [...first, ...getEntries(lists, taskGroups), ...last];
  }, [lists, taskGroups, fetched, canCreate, destructiveOption]);

  const choose = (entry: Entry) =>
    entry.id === CREATE.id ? createList(projectId, onSelect) : onSelect(entry);

  const list = { options: entries, progress, selected: selected ?? undefined, onSelect: choose };
  if (useSelect) return <Select label="List" {...list} />;
  return <ChoiceMenu title={title} provideController={provideController} {...list} />;
}
