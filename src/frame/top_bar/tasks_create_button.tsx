import { useRef } from 'react';
import { milestoneEdit, modalStack, taskCreate, taskGroupCreate } from '@/navigation/layouts';
import { dismissModal, showModal } from '@/navigation/openers';
import { useCanUser } from '@/domain/permissions/can_user';
import { useCurrentUserId } from '@/domain/users/hooks';
import type { Id } from '@/store/records';
import { ProjectSelect } from '@/task_details/select/project_select';
import { OptionsSheet, type OptionsSheetController, type SheetOption } from '@/ui/options_sheet';
import { TopBarButtons, TopBarCreateButton } from '@/ui/top_bar_buttons';

interface TasksCreateButtonProps {
  /** "user" for one's own tasks, "project", "team" … */
  screenType?: string;
  /** missing on screens of several projects, which ask for it */
  projectId?: Id;
}

interface Entry extends SheetOption {
  create?: (projectId: Id) => void;
}

const onComplete = (componentId: string) => void dismissModal(componentId);

const CANCEL: Entry = { id: 'cancel', text: 'Cancel' };
const TASK: Entry = {
  id: 'createTask',
  text: 'Add a Task',
  create: (project) => showModal(taskCreate({ defaultValues: { project }, hiddenFields: ['project'] })),
};
const STATUS: Entry = {
  id: 'createTaskGroup',
  text: 'Add a Status',
  create: (projectId) => showModal(taskGroupCreate({ projectId, onComplete })),
};
const LIST: Entry = {
  id: 'createList',
  text: 'Add a List',
  create: (projectId) =>
    showModal(modalStack(milestoneEdit({ projectId, onComplete, isList: true, standalone: true }))),
};

/** Adds a task, a status or a list to a task screen; on one's own tasks a task at once. */
export function TasksCreateButton({ screenType, projectId }: TasksCreateButtonProps) {
  const userId = useCurrentUserId();
  const menu = useRef<OptionsSheetController>(null);
  const projects = useRef<OptionsSheetController>(null);
  const chosen = useRef<Entry>(CANCEL);

  const createOwnTask = () =>
    showModal(taskCreate({ defaultValues: { assignees: [userId] }, withPersonal: true }));
  const choose = (entry: Entry) => {
    chosen.current = entry;
    if (projectId) entry.create?.(projectId);
    else if (entry.create) projects.current?.show();
  };

  const entries = [
    useCanUser('createTask') && TASK,
    useCanUser('createTaskGroup') && STATUS,
    useCanUser('createMilestone') && LIST,
  ].filter((entry) => entry !== false);
  if (!entries.length) return null;
  return (
    <TopBarButtons>
      <TopBarCreateButton onPress={screenType === 'user' ? createOwnTask : () => menu.current?.show()} />
      <OptionsSheet provideController={menu} options={[CANCEL, ...entries]} onAction={choose} />
      {!projectId && (
        <ProjectSelect
          title="In which project?"
          provideController={projects}
          onSelect={({ id }) => chosen.current.create?.(id)}
        />
      )}
    </TopBarButtons>
  );
}
