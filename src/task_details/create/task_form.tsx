import { useDeferredValue, useEffect, useState, type ReactNode } from 'react';
import { useFormContext, useWatch } from 'react-hook-form';
import { useTranslation } from 'react-i18next';
import { StyleSheet } from 'react-native';
import { createAlert } from '@/core/alerts';
import type { ListProgress } from '@/store/shapes';
import { useOtherLabels } from '@/domain/labels';
import { NO_ITEMS } from '@/domain/list_selector';
import { useMilestones } from '@/domain/milestones/hooks';
import { useCanUser } from '@/domain/permissions/can_user';
import {
  useFindablePeople,
  useIsProjectLost,
  useProjects,
  useResolvedProjectUsers,
} from '@/domain/projects/hooks';
import { useTaskGroups } from '@/domain/task_groups/hooks';
import { useDefaultEndTime, useDefaultStartTime } from '@/domain/teams/hooks';
import type { CustomFieldRecord, Id } from '@/store/records';
import { UserAvatar } from '@/shared/people/avatars';
import { createList } from '@/tasks/create_list';
import { BusyButton } from '@/ui/busy_button';
import { CustomFormField } from '@/shared/custom_fields';
import { FailedNotice } from '@/ui/failed_notice';
import { Field, FormField, FormGroup } from '@/ui/form';
import { TemplateSelector } from '@/shared/template_selector';
import { getFieldKey, getTemplateValues, type TaskFormValues } from './form_values';
import { ProjectSelectField } from './project_field';

interface TaskFormProps {
  hiddenFields: readonly string[];
  /** a task needs no project */
  withPersonal?: boolean;
  /** the project's own fields that can be filled in */
  customFields: readonly CustomFieldRecord[];
}

/** All that a new task can have. */
export function TaskForm({ hiddenFields, withPersonal, customFields }: TaskFormProps) {
  const { t } = useTranslation('task');
  const { setValue, formState } = useFormContext<TaskFormValues>();
  const given = formState.defaultValues ?? {};
  const project = useWatch<TaskFormValues, 'project'>({ name: 'project' });
  const isLost = useIsProjectLost(project);
  useEffect(() => {
    if (!isLost) return;
    createAlert('info', 'The project of this task is no longer there. Choose another one.');
    setValue('project', null);
  }, [isLost, setValue]);
  const [isShowingFields, setShowingFields] = useState(false);
  const times = { start: useDefaultStartTime(), end: useDefaultEndTime() };

  const fill = (details: object) => {
    const { values, fields } = getTemplateValues(details, new Date(), times);
    for (const [name, value] of Object.entries(values)) setValue(name as 'name', value as string);
    for (const [key, value] of Object.entries(fields)) setValue(`fields.${key}`, value);
    if (Object.keys(fields).length) setShowingFields(true);
  };
  const isShown = (name: 'milestone' | 'task_group') => !(hiddenFields.includes(name) && given[name]);
  // A first task of one's own may come before any project.
  const hasProjects = !!useProjects().data.length;
  const isProjectFixed = hiddenFields.includes('project') && project === given.project;
  const hasProjectRow = !isProjectFixed && (hasProjects || !withPersonal);
  // What lies below the first screenful comes right after the form has shown.
  const isWhole = useDeferredValue(true, false);
  return (
    <>
      {!hiddenFields.includes('template') && <TemplateSelector type="task" formField onDetailsGet={fill} />}
      <FormGroup title="General">
        <FormField label={t('fields.name.label')} required>
          <Field name="name" autoFocus placeholder={t('fields.name.placeholder')} />
        </FormField>
        <FormField label={t('fields.description.label')}>
          <Field type="multiline" name="description" placeholder={t('fields.description.placeholder')} />
        </FormField>
      </FormGroup>
      {(hasProjectRow || project) && (
        <FormGroup title="Relations">
          {hasProjectRow && (
            <FormField label={t('fields.project.label')} required={!withPersonal}>
              <ProjectSelectField name="project" />
            </FormField>
          )}
          {project && isShown('milestone') && <MilestoneField projectId={project} />}
          {project && isShown('task_group') && <TaskGroupField projectId={project} />}
        </FormGroup>
      )}
      {isWhole && (
        <>
          <FormGroup title="Dates">
            <FormField label={t('fields.startDate.label')}>
              <Field
                type="datetime"
                name="start_date"
                placeholder={t('fields.startDate.placeholder')}
                defaultTime={times.start}
              />
            </FormField>
            <FormField label={t('fields.dueDate.label')}>
              <Field
                type="datetime"
                name="due_date"
                placeholder={t('fields.dueDate.placeholder')}
                defaultTime={times.end}
              />
            </FormField>
          </FormGroup>
          <FormGroup title="Misc">
            <LabelsField />
            {project && <AssigneesField projectId={project} />}
          </FormGroup>
          {project && !!customFields.length && (
            <>
              {isShowingFields && (
                <FormGroup title="Custom Fields">
                  {customFields.map((field) => (
                    <CustomFormField
                      key={field.id}
                      field={field}
                      name={`fields.${getFieldKey(field.id)}`}
                      projectId={project}
                    />
                  ))}
                </FormGroup>
              )}
              <BusyButton
                appearance="ghost"
                onPress={() => setShowingFields(!isShowingFields)}
                style={styles.more}
              >
                {t(isShowingFields ? 'additionalFields.hide' : 'additionalFields.show')}
              </BusyButton>
            </>
          )}
        </>
      )}
    </>
  );
}

// A select without options lets go of its value, so each is drawn once its options are there: what a column of a board
// hands in would be lost otherwise.

const toOptions = (records: readonly { id: Id; name?: string }[]) =>
  records.map(({ id, name = '' }) => ({ value: id, label: name }));

interface RecordFieldProps {
  projectId: Id;
  name: 'milestone' | 'task_group';
  label: string;
  /** stands in place of the choice when the project has none */
  nothing: ReactNode;
  records: readonly { id: Id; name?: string }[];
  progress: ListProgress;
}

function RecordField({ projectId, name, label, nothing, records, progress }: RecordFieldProps) {
  const { setValue } = useFormContext<TaskFormValues>();
  // Another project has its own, which may still be on their way.
  useEffect(() => () => setValue(name, null), [projectId, name, setValue]);
  const isEmpty = !records.length && progress.status === 'loaded';
  return (
    <FormField label={label} required errorMessage={isEmpty ? nothing : undefined}>
      {records.length ? (
        <Field type="select" autoselect name={name} options={toOptions(records)} />
      ) : (
        progress.status === 'failed' && (
          <FailedNotice text="This could not be loaded." tryAgain={progress.tryAgain} />
        )
      )}
    </FormField>
  );
}

function MilestoneField({ projectId }: { projectId: Id }) {
  const { t } = useTranslation('task');
  const { data, progress } = useMilestones(projectId, true);
  const label = t('fields.milestone.label');
  const nothing = useCanUser('createMilestone') ? (
    <BusyButton appearance="outline" onPress={() => createList(projectId)}>
      Create a List
    </BusyButton>
  ) : (
    'This project has no list yet, and your role can’t add one.'
  );
  return (
    <RecordField
      projectId={projectId}
      name="milestone"
      label={label}
      nothing={nothing}
      records={data}
      progress={progress}
    />
  );
}

function TaskGroupField({ projectId }: { projectId: Id }) {
  const { t } = useTranslation('task');
  const { data, progress } = useTaskGroups(projectId, true);
  const label = t('fields.taskGroup.label');
  const nothing = 'This project has no status yet. Add one on its board.';
  return (
    <RecordField
      projectId={projectId}
      name="task_group"
      label={label}
      nothing={nothing}
      records={data}
      progress={progress}
    />
  );
}

function LabelsField() {
  const { t } = useTranslation('task');
  const { data: labels = NO_ITEMS } = useOtherLabels();
  if (!labels.length) return null;
  return (
    <FormField label={t('fields.labels.label')}>
      <Field type="select" multiple name="labels" options={toOptions(labels)} />
    </FormField>
  );
}

function AssigneesField({ projectId }: { projectId: Id }) {
  const { t } = useTranslation('task');
  const users = useFindablePeople(useResolvedProjectUsers(projectId));
  if (!users.length) return null;
  const options = users.map(({ id, name, email }) => ({
    value: id,
    label: name || email || '',
    icon: <UserAvatar id={id} size={20} />,
  }));
  return (
    <FormField label={t('fields.assignees.label')}>
      <Field type="select" multiple name="assignees" options={options} />
    </FormField>
  );
}

const styles = StyleSheet.create({ more: { alignSelf: 'flex-start' } });
