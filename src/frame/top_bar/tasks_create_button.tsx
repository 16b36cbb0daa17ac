import { useRef } from 'react';
import { milestoneEdit, modalStack, taskCreate, taskGroupCreate } from '@/core/layouts';
import { dismissModal, showModal } from '@/core/navigation';
import { useCanUser } from '@/domain/permissions/can_user';
import { useCurrentUserId } from '@/domain/users/hooks';
import type { Id } from '@/store/records';
import { OptionsSheet, type OptionsSheetController, type SheetOption } from '@/ui/options_sheet';
import { TopBarButtons, TopBarCreateButton } from '@/ui/top_bar_buttons';

interface TasksCreateButtonProps {
  /** "user" for one's own tasks, "project", "team" … */
  screenType?: string;
  /** missing on screens of several projects */
  projectId?: Id;
}

interface Entry extends SheetOption {
  create?: () => void;
}

/** Adds a task, a status or a list to a task screen; on one's own tasks a task at once. */
export function TasksCreateButton({ screenType, projectId }: TasksCreateButtonProps) {
  const userId = useCurrentUserId();
  const menu = useRef<OptionsSheetController>(null);
  const place = {
    projectId: projectId as Id,
    onComplete: (componentId: string) => void dismissModal(componentId),
  };

  const createOwnTask = () =>
    showModal(taskCreate({ defaultValues: { assignees: [userId] }, withPersonal: true }));
  const createTask = () =>
    showModal(taskCreate({ defaultValues: { project: projectId }, hiddenFields: ['project'] }));
  const createStatus = () => showModal(taskGroupCreate(place));
  const createList = () => showModal(modalStack(milestoneEdit({ ...place, isList: true, standalone: true })));

  const entries: (Entry | false)[] = [
    useCanUser('createTask') && { id: 'createTask', text: 'Add a Task', create: createTask },
    useCanUser('createTaskGroup') && { id: 'createTaskGroup', text: 'Add a Status', create: createStatus },
    useCanUser('createMilestone') && { id: 'createList', text: 'Add a List', create: createList },
  ];
  const allowed = entries.filter((entry) => entry !== false);
  if (!allowed.length) return null;
  return (
    <TopBarButtons>
      <TopBarCreateButton onPress={screenType === 'user' ? createOwnTask : () => menu.current?.show()} />
      <OptionsSheet
        provideController={menu}
        options={[{ id: 'cancel', text: 'Cancel' } as Entry, ...allowed]}
        onAction={({ create }) => create?.()}
      />
    </TopBarButtons>
  );
}
