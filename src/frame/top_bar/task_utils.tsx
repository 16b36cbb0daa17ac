import { alreadyTold } from '@/core/errors';
import { duplicateTask } from '@/api/tasks';
import { createAlert } from '@/core/alerts';
import { copyUrlToClipboard, createAppUrl } from '@/domain/app_urls';
import { taskEdit, taskListSelect } from '@/navigation/layouts';
import { dismissModal, pop, showModal } from '@/navigation/openers';
import { useCanUser } from '@/domain/permissions/can_user';
import { removeTask, updateTask } from '@/domain/tasks/actions';
import { useTask } from '@/domain/tasks/hooks';
import { isPersonalTask, isSubtaskTask, isTaskThere } from '@/domain/tasks/rules';
import type { Id, TaskRecord } from '@/store/records';
import { TopBarMenu } from '@/ui/top_bar_menu';

interface TaskUtilsProps {
  /** the task's id or nice id */
  taskId: Id;
  standalone?: boolean;
  /** the screen that closes with its task */
  taskSingleComponentId: string;
}

/** What can be done to the task of the screen as a whole. */
export function TaskUtils({ taskId, standalone, taskSingleComponentId }: TaskUtilsProps) {
  const task = useTask(taskId, true);
  const canEdit = useCanUser('editTask', task?.created_by);
  const canRemove = useCanUser('removeTask', task?.created_by);
  const canCreate = useCanUser('createTask');
  if (!isTaskThere(task)) return null;

  const isSubtask = isSubtaskTask(task);
  const isListed = !isSubtask && !isPersonalTask(task);
  const close = () => void (standalone ? dismissModal : pop)(taskSingleComponentId);
  const archive = () => {
    updateTask(task.id, { archived: !task.archived }).catch(alreadyTold);
    if (!task.archived) close();
  };
  const remove = () => {
    close();
    removeTask(task.id).catch(alreadyTold);
  };

  return (
    <TopBarMenu
      label="Task menu"
      entries={[
        isListed && { id: 'copyUrl', text: 'Copy URL', onPress: () => void copyUrl(task) },
        isListed && canCreate && { id: 'duplicate', text: 'Duplicate', onPress: () => chooseList(task) },
        canEdit && {
          id: 'edit',
          text: isSubtask ? 'Edit Subtask Name' : 'Edit Task Name',
          onPress: () => showModal(taskEdit({ taskId: task.id })),
        },
        isListed &&
          canEdit && { id: 'archive', text: task.archived ? 'Unarchive' : 'Archive', onPress: archive },
        canRemove && { id: 'remove', text: 'Remove', destructive: true, onPress: remove },
      ]}
    />
  );
}

const copyUrl = ({ id, project }: TaskRecord) =>
  copyUrlToClipboard(`${createAppUrl()}/${project}/task/${id}`);

/** Asks where the copy shall be. */
function chooseList({ id, project, task_group }: TaskRecord) {
  const onSubmit = ({ taskGroup }: { taskGroup: Id }) => void duplicate(id, taskGroup);
  showModal(taskListSelect({ projectId: project, taskGroupId: task_group, onSubmit }));
}

async function duplicate(taskId: Id, taskGroupId: Id) {
  try {
    await duplicateTask(taskId, taskGroupId);
  } catch {
    return; // the user has been told
  }
  createAlert('success', 'Task duplicated successfully');
}
