import { createToast } from '@/core/alerts';
import { modalStack, taskSingle } from '@/navigation/layouts';
import { dismissModal, showModal } from '@/navigation/openers';
import { trackEvent } from '@/core/tracking';
import { createTask } from '@/domain/tasks/actions';
import { getCurrentProjectId } from '@/store/accessors';
import type { Id, TaskRecord } from '@/store/records';
import { GenericModalScreen } from '@/ui/screen';
import { AddForm } from '@/ui/add_form';
import { useSubmit } from '@/ui/use_submit';

interface TaskCreateScreenProps {
  componentId: string;
  /** what the new task has beside its name, such as the status of the column that it is made in */
  defaultValues?: Partial<TaskRecord>;
  withPersonal?: boolean;
  onComplete?: (task: TaskRecord) => void;
}

const openTask = (taskId: Id) => showModal(modalStack(taskSingle({ taskId, standalone: true })));

// TODO: the other fields of a task, its template among them.
/** Creates a task; without a project it is a personal to-do. */
export function TaskCreateScreen({
  componentId,
  defaultValues,
  withPersonal,
  onComplete,
}: TaskCreateScreenProps) {
  const { loading, submit } = useSubmit();
  const send = (name: string) =>
    submit(async () => {
      const project = defaultValues?.project ?? (withPersonal ? null : getCurrentProjectId());
      const type = project ? 'project' : 'personal';
      const task = await createTask({ type, ...defaultValues, project, name });
      void trackEvent('TASK.CREATE', { via: 'Create Task Simple Modal' });
      createToast('success', 'Task created successfully. Press here to open.', {
        onPress: () => openTask(task.id),
      });
      void dismissModal(componentId);
      onComplete?.(task);
    });
  return (
    <GenericModalScreen componentId={componentId}>
      <AddForm btnText="Create Task" loading={loading} onSubmit={send} />
    </GenericModalScreen>
  );
}
