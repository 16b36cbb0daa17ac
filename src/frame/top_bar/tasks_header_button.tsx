import { useEffect, useEffectEvent, useState } from 'react';
import { DEFAULT_TASKS_VIEW } from '@/core/constants';
import { storage } from '@/platform/storage';
import type { Id } from '@/store/records';
import { TopBarMenu } from '@/ui/top_bar_menu';

interface TasksHeaderButtonProps {
  projectId: Id;
  /** what the screen shows at first */
  tasksCompletedVisible?: boolean;
  tasksArchivedVisible?: boolean;
  /** "tasksListViewToggle" comes with the type of the view, also once the device has told the last one */
  onPress?: (
    action: 'tasksListViewToggle' | 'tasksToggleCompleted' | 'tasksToggleArchived',
    viewType?: string,
  ) => void;
}

const getStorageKey = (projectId: Id) => `projectTasksViewType-${projectId}`;

/** Switches how a project shows its tasks, and whether finished and archived ones are among them. */
export function TasksHeaderButton({
  projectId,
  tasksCompletedVisible = false,
  tasksArchivedVisible = false,
  onPress,
}: TasksHeaderButtonProps) {
  const [viewType, setViewType] = useState<string>();
  const [completedVisible, setCompletedVisible] = useState(tasksCompletedVisible);
  const [archivedVisible, setArchivedVisible] = useState(tasksArchivedVisible);

  const showView = (type: string) => {
    setViewType(type);
    onPress?.('tasksListViewToggle', type);
  };
  const showStored = useEffectEvent((stored: string | null) => showView(stored ?? DEFAULT_TASKS_VIEW));
  useEffect(() => {
    let isCurrent = true;
    storage.getItem(getStorageKey(projectId)).then(
      (stored) => isCurrent && showStored(stored),
      () => undefined, // the screen stays with its own default
    );
    return () => {
      isCurrent = false;
    };
  }, [projectId]);

  const other =
    viewType === 'kanban'
      ? { id: 'list', text: 'Switch to List View' }
      : { id: 'kanban', text: 'Switch to Kanban View' };
  const switchView = () => {
    storage.setItem(getStorageKey(projectId), other.id).catch(() => undefined); // it holds for this visit
    showView(other.id);
  };

  return (
    <TopBarMenu
      label="View of the tasks"
      entries={[
        { ...other, onPress: switchView },
        {
          id: 'tasksToggleCompleted',
          text: `${completedVisible ? 'Hide' : 'Show'} Completed Tasks`,
          onPress: () => {
            setCompletedVisible(!completedVisible);
            onPress?.('tasksToggleCompleted');
          },
        },
        {
          id: 'tasksToggleArchived',
          text: `${archivedVisible ? 'Hide' : 'Show'} Archived Tasks`,
          onPress: () => {
            setArchivedVisible(!archivedVisible);
            onPress?.('tasksToggleArchived');
          },
        },
      ]}
    />
  );
}
