import type { ScreenProps } from '@/navigation/layouts';
import { dismissModal } from '@/navigation/openers';
import type { TASK_CREATE_SIMPLE, TASK_EDIT, TASK_GROUP_CREATE } from '@/navigation/screens';
import { trackEvent } from '@/core/tracking';
import { createTaskGroup } from '@/domain/task_groups/actions';
import { createTask, updateTask } from '@/domain/tasks/actions';
import { useTask } from '@/domain/tasks/hooks';
import type { Id } from '@/store/records';
import { FormModalScreen } from '@/ui/screen';
import { AddForm } from '@/ui/add_form';
import { useFormProject } from '@/shared/use_form_project';
import { useSubmit } from '@/ui/use_submit';

// Modals that ask only for a name. What they have sent stands, also when the user closes them before the answer.

export function TaskGroupCreateScreen({
  componentId,
  projectId,
  onComplete,
}: ScreenProps<typeof TASK_GROUP_CREATE>) {
  const { loading, submit } = useSubmit();
  const { inProject, question } = useFormProject(projectId);
  const send = (name: string, project: Id | undefined) =>
    submit(async () => {
      void trackEvent('TASKLIST.CREATE');
      await createTaskGroup({ project, name });
      onComplete?.(componentId);
    });
  return (
    <FormModalScreen componentId={componentId}>
      <AddForm
        btnText="Add List"
        loading={loading}
        onSubmit={(name) => inProject((project) => send(name, project))}
      />
      {question}
    </FormModalScreen>
  );
}

export function TaskCreateScreen({
  componentId,
  projectId,
  taskGroupId,
  onComplete,
}: ScreenProps<typeof TASK_CREATE_SIMPLE>) {
  const { loading, submit } = useSubmit();
  const send = (name: string) =>
    submit(async () => {
      void trackEvent('TASK.CREATE');
      await createTask({ project: projectId, task_group: taskGroupId, name });
      void dismissModal(componentId);
      onComplete?.();
    });
  return (
    <FormModalScreen componentId={componentId}>
      <AddForm btnText="Add Task" loading={loading} onSubmit={send} />
    </FormModalScreen>
  );
}

export function TaskEditScreen({ componentId, taskId, onComplete }: ScreenProps<typeof TASK_EDIT>) {
  const name = useTask(taskId, true)?.name;
  const { loading, submit } = useSubmit();
  const send = (newName: string) =>
    submit(async () => {
      await updateTask(taskId, { name: newName });
      void dismissModal(componentId);
      onComplete?.();
    });
  return (
    <FormModalScreen componentId={componentId}>
      <AddForm value={name} btnText="Update" loading={loading} onSubmit={send} />
    </FormModalScreen>
  );
}
