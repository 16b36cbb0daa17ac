import { useState } from 'react';
import { useForm, useWatch, type Control } from 'react-hook-form';
import { Keyboard } from 'react-native';
import { createToast } from '@/core/alerts';
import { trackEvent } from '@/core/tracking';
import { useCustomFields } from '@/domain/custom_fields/hooks';
import { NO_ITEMS } from '@/domain/list_selector';
import { useProjects, useProjectUsers } from '@/domain/projects/hooks';
import { createTask } from '@/domain/tasks/actions';
import { modalStack, taskSingle, type ScreenProps } from '@/navigation/layouts';
import { dismissModal, showModal } from '@/navigation/openers';
import type { TASK_CREATE } from '@/navigation/screens';
import { getCurrentProjectId } from '@/store/accessors';
import type { Id } from '@/store/records';
import { BusyButton } from '@/ui/busy_button';
import { SmartForm } from '@/ui/form';
import { LongForm } from '@/ui/long_form';
import { GenericModalScreen } from '@/ui/screen';
import { useSubmit } from '@/ui/use_submit';
import { getFirstValues, getNewTask, isEditableField, type TaskFormValues } from './form_values';
import { TaskForm } from './task_form';

const openTask = (taskId: Id) => showModal(modalStack(taskSingle({ taskId, standalone: true })));

/** Creates a task with all that it can have; without a project it is a personal to-do. */
export function TaskCreateScreen({
  componentId,
  defaultValues = {},
  hiddenFields = NO_ITEMS,
  withPersonal: mayBePersonal,
  onComplete,
}: ScreenProps<typeof TASK_CREATE>) {
  // In a workspace without projects no other task can be made.
  const hasProjects = !!useProjects().data.length;
  const withPersonal = mayBePersonal || !hasProjects;
  const [firstValues] = useState(() =>
    getFirstValues(defaultValues, withPersonal ? null : getCurrentProjectId()),
  );
  const form = useForm<TaskFormValues>({ defaultValues: firstValues });
  const projectId = useWatch({ control: form.control, name: 'project' });
  const { data: allFields } = useCustomFields(projectId, null, 'task');
  const customFields = projectId ? allFields.filter(isEditableField) : NO_ITEMS;
  const { data: users } = useProjectUsers(projectId);

  const { loading, submit } = useSubmit();
  const send = () =>
    submit(async () => {
      Keyboard.dismiss();
      const userIds = users.map(({ id }) => id);
      const values = getNewTask(form.getValues(), { fields: customFields, userIds });
      const task = await createTask(values as Parameters<typeof createTask>[0]);
      void trackEvent('TASK.CREATE', { via: 'Create Task Simple Modal' });
      createToast('success', 'Task created successfully. Press here to open.', {
        onPress: () => openTask(task.id),
      });
      onComplete?.(task);
      void dismissModal(componentId);
    });
  return (
    <GenericModalScreen componentId={componentId}>
      <LongForm
        button={
          <CreateButton
            control={form.control}
            isProjectOptional={withPersonal || (hiddenFields.includes('project') && !firstValues.project)}
            loading={loading}
            onPress={send}
          />
        }
      >
        <SmartForm formMethods={form}>
          <TaskForm hiddenFields={hiddenFields} withPersonal={withPersonal} customFields={customFields} />
        </SmartForm>
      </LongForm>
    </GenericModalScreen>
  );
}

interface CreateButtonProps {
  control: Control<TaskFormValues>;
  isProjectOptional: boolean;
  loading: boolean;
  onPress: () => void;
}

/** It follows every letter that is typed, so that the form needn't. */
function CreateButton({ control, isProjectOptional, loading, onPress }: CreateButtonProps) {
  const [name, project, milestone, taskGroup] = useWatch({
    control,
    name: ['name', 'project', 'milestone', 'task_group'],
  });
  const hasPlace = project ? !!milestone && !!taskGroup : isProjectOptional;
  return (
    <BusyButton disabled={!name?.trim() || !hasPlace} loading={loading} onPress={onPress}>
      Create Task
    </BusyButton>
  );
}
