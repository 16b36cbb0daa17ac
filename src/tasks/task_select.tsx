import { useMemo } from 'react';
import { useSelector } from 'react-redux';
import { findWaiting } from '@/domain/tasks/dependencies';
import { makeGetSortedActiveProjectTasks } from '@/domain/tasks/selectors';
import type { Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { ProjectTasksFetcher, useFailedTasks } from './fetchers';
import { ChoiceMenu, type MenuController } from '@/ui/menu';
import { Select } from '@/ui/select';
import type { ProvideController } from '@/ui/use_controller';

interface TaskSelectProps {
  projectId?: Id | null;
  /** the task that shall wait for the chosen one: itself and those that wait for it are no choice */
  exceptId?: Id;
  /** a further, last entry */
  destructiveOption?: { id: string; text: string };
  /** a select that shows the choice, in place of a menu that its controller opens */
  useSelect?: boolean;
  selected?: Id | null;
  /** gets the chosen entry, also the further one */
  onSelect: (task: { id: Id }) => void;
  provideController?: ProvideController<MenuController>;
}

type Entry = { id: string; text: string; destructive?: boolean };

const getTasks = makeGetSortedActiveProjectTasks();

/** Lets the user choose one of a project's open tasks. */
export function TaskSelect({
  projectId,
  exceptId,
  destructiveOption,
  useSelect,
  selected,
  onSelect,
  provideController,
}: TaskSelectProps) {
  const tasks = useSelector((state: RootState) => getTasks(state.tasks.items, projectId));
  const entries = useMemo(() => {
    const waiting = exceptId ? findWaiting(tasks, exceptId) : undefined;
    const others = tasks
      .filter(({ id }) => id !== exceptId && !waiting?.has(id))
      .map(({ id, name = '' }): Entry => ({ id, text: name }));
    return destructiveOption ? [...others, { ...destructiveOption, destructive: true }] : others;
  }, [tasks, exceptId, destructiveOption]);
  const progress = useFailedTasks(projectId);
  return (
    <>
      <ProjectTasksFetcher projectId={projectId} />
      {useSelect ? (
        <Select
          label="Task"
          options={entries}
          progress={progress}
          selected={selected ?? undefined}
          onSelect={onSelect}
        />
      ) : (
        <ChoiceMenu
          title="Task dependency"
          progress={progress}
          options={entries}
          selected={selected ?? undefined}
          provideController={provideController}
          onSelect={onSelect}
        />
      )}
    </>
  );
}
