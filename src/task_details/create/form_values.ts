import { addDays } from 'date-fns';
import { getDateFromDefaultTime } from '@/core/dates';
import { isTempId } from '@/core/utils';
import { NUMERIC_FIELD_TYPES } from '@/domain/custom_fields/catalogue';
import { toAmount } from '@/domain/custom_fields/compute';
import type { TaskProps } from '@/navigation/layouts';
import type { CustomFieldRecord, CustomFieldValue, Id, TaskTemplateContent } from '@/store/records';

/** What the form holds. Whatever else the caller has given for the task goes along with it. */
export interface TaskFormValues extends Omit<TaskProps, 'fields'> {
  name: string;
  template_id?: Id | null;
  /** by `getFieldKey` */
  fields: Record<string, unknown>;
}

/** Ids may be digits alone, and the form would take those for places in a list. */
export const getFieldKey = (fieldId: Id) => `f${fieldId}`;

const toFormFields = (values: readonly CustomFieldValue[] = []) =>
  Object.fromEntries(values.map(({ id, value }) => [getFieldKey(id), value]));

export const getFirstValues = (
  { fields, ...given }: TaskProps,
  project: Id | null | undefined,
): TaskFormValues => ({ name: '', project, ...given, fields: toFormFields(fields) });

/** The fields that somebody can fill in; the others are worked out. */
export const isEditableField = ({ type, tracking_type }: CustomFieldRecord) =>
  type !== 'calc' && type !== 'datesdiff' && (type !== 'budget' || tracking_type === 'manual');

const isEmpty = (value: unknown) =>
  value === undefined || value === null || value === '' || Number.isNaN(value);

/** What doesn't read as a number, such as "12,5", stays as it was typed. */
function toSentValue({ type }: CustomFieldRecord, value: unknown) {
  if (!type || !NUMERIC_FIELD_TYPES.includes(type) || isEmpty(value)) return value;
  const amount = toAmount(value);
  return Number.isNaN(amount) ? value : amount;
}

interface Project {
  fields: readonly CustomFieldRecord[];
  userIds: readonly Id[];
}

/** The task to create. What belongs to a project that was chosen before is left out. */
export function getNewTask({ fields, ...values }: TaskFormValues, { fields: ofProject, userIds }: Project) {
  const { project, due_date, assignees, labels } = values;
  return {
    type: project ? 'project' : 'personal',
    ...values,
    name: values.name.trim(),
    due_date: due_date || undefined,
    assignees: project ? assignees?.filter((id) => userIds.includes(id)) : assignees,
    labels: labels?.filter((id) => !isTempId(id)),
    fields: ofProject
      .map((field) => ({ id: field.id, value: toSentValue(field, fields[getFieldKey(field.id)]) }))
      .filter(({ value }) => !isEmpty(value)),
  };
}

interface DayTimes {
  /** seconds after midnight */
  start: number;
  end: number;
}

/** What a template fills in; the other fields keep what the user has entered. */
export function getTemplateValues(template: TaskTemplateContent, now: Date, times: DayTimes) {
  const { description, labels, assignees, due_date, due_date_offset, start_date_offset } = template;
  const fields = [template.custom_fields, (template as { customFields?: CustomFieldValue[] }).customFields]
    .flatMap((list) => list ?? [])
    .filter(({ value }) => !!value);
  const getDate = (days: number, time?: number | null, usual = 0) =>
    getDateFromDefaultTime(addDays(now, days), time ?? usual).toISOString();

  const values: Partial<TaskFormValues> = {};
  if (description) values.description = description;
  if (labels) values.labels = labels;
  if (assignees) values.assignees = assignees.map(({ id }) => id);
  if (due_date_offset != null) values.due_date = getDate(due_date_offset, template.due_date_time, times.end);
  if (start_date_offset != null)
    values.start_date = getDate(start_date_offset, template.start_date_time, times.start);
  if (due_date != null) values.due_date = getDate(due_date, null, times.end);
  return { values, fields: toFormFields(fields) };
}
