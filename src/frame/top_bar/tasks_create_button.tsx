import { useRef } from 'react';
import { milestoneEdit, modalStack, taskCreate, taskGroupCreate } from '@/navigation/layouts';
import { dismissModal, showModal } from '@/navigation/openers';
import { useCanUser } from '@/domain/permissions/can_user';
import type { Id } from '@/store/records';
import { ProjectSelect } from '@/shared/project_select';
import { createOwnTask } from '@/tasks/create_own_task';
import { ChoiceMenu, type MenuController } from '@/ui/menu';
import { TopBarButtons, TopBarCreateButton } from '@/ui/top_bar_buttons';

interface TasksCreateButtonProps {
  /** "user" for one's own tasks, "project", "team" … */
  screenType?: string;
  /** missing on screens of several projects, which ask for it */
  projectId?: Id;
}

interface Kind {
  id: string;
  text: string;
  create: (projectId: Id) => void;
}

const onComplete = (componentId: string) => void dismissModal(componentId);

const TASK: Kind = {
  id: 'createTask',
  text: 'Add a Task',
  create: (project) => showModal(taskCreate({ defaultValues: { project }, hiddenFields: ['project'] })),
};
const STATUS: Kind = {
  id: 'createTaskGroup',
  text: 'Add a Status',
  create: (projectId) => showModal(taskGroupCreate({ projectId, onComplete })),
};
const LIST: Kind = {
  id: 'createList',
  text: 'Add a List',
  create: (projectId) =>
    showModal(modalStack(milestoneEdit({ projectId, onComplete, isList: true, standalone: true }))),
};

/** Adds a task, a status or a list to a task screen; on one's own tasks a task at once. */
export function TasksCreateButton({ screenType, projectId }: TasksCreateButtonProps) {
  const menu = useRef<MenuController>(null);
  const projects = useRef<MenuController>(null);
  const chosen = useRef<Kind>(null);

  const choose = (kind: Kind) => {
    chosen.current = kind;
    if (projectId) kind.create(projectId);
    else projects.current?.show();
  };

  const kinds = [
    useCanUser('createTask') && TASK,
    useCanUser('createTaskGroup') && STATUS,
    useCanUser('createMilestone') && LIST,
  ].filter((kind) => kind !== false);
  if (!kinds.length) return null;
  return (
    <TopBarButtons>
      <TopBarCreateButton onPress={screenType === 'user' ? createOwnTask : () => menu.current?.show()} />
      <ChoiceMenu title="Add" provideController={menu} options={kinds} onSelect={choose} />
      {!projectId && (
        <ProjectSelect
          title="In which project?"
          provideController={projects}
          onSelect={({ id }) => chosen.current?.create(id)}
        />
      )}
    </TopBarButtons>
  );
}
