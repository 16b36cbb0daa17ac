import type { CustomFieldRecord, CustomFieldValue, Id } from '@/store/records';

import { del, get, post, put, restCall, sendBatch } from './requests/call';
import { bulkFamily, createFamily, family, listFamily, recordFamily } from './requests/families';

type Association = NonNullable<CustomFieldRecord['association']>;

interface NewField extends Partial<CustomFieldRecord> {
  /** attaches this field instead of making a new one */
  fieldId?: Id | null;
}

interface ValueChange {
  association: Association;
  /** the record that holds the value */
  associationId: Id;
  fieldId: Id;
  value: unknown;
}

/** All fields of the team, whatever project they belong to. */
export const fetchCustomFields = restCall(({ limit, offset }: { limit?: number; offset?: number }) =>
  get(
    'fields',
    { limit, offset },
    {
      requires: 'items',
      read: (body) => ({
        ...body,
        items: body.items.map((field: CustomFieldRecord) => ({
          association: field.associations?.[0],
          ...field,
        })),
      }),
    },
  ),
);

export const attachCustomField = restCall((id: Id, projectId?: Id, association?: Association) =>
  post<{ id: Id }>(`fields/${id}/attach`, { association, project_id: projectId }),
);

export const createCustomField = restCall((field: NewField) => {
  const association = field.association ?? field.associations?.[0];
  const projectId = field.projects?.[0];
  if (field.fieldId) return attachCustomField.request(field.fieldId, projectId, association);
  return post<{ id: Id; options?: CustomFieldRecord['options'] }>('fields', {
    association,
    type: field.type,
    name: field.name,
    description: field.description,
    roles: field.hidden,
    currency: field.currency,
    options: field.options,
    expression: field.expression,
    dates: field.dates,
    cost_per_hour: field.cost_per_hour,
    tracking_type: field.tracking_type,
    save: true,
    project_id: projectId,
  });
});

export const fetchCustomField = restCall((id: Id) => get<CustomFieldRecord>(`fields/${id}`));

export const updateCustomField = restCall((id: Id, props: Partial<CustomFieldRecord>) =>
  put(`fields/${id}`, {
    name: props.name,
    description: props.description,
    association: props.association,
    currency: props.currency,
    cost_per_hour: props.cost_per_hour,
    tracking_type: props.tracking_type,
    expression: props.expression,
    dates: props.dates,
  }),
);

/** From one project, or from everywhere when none is named. */
export const removeCustomField = restCall((id: Id, projectId?: Id) => del(`fields/${id}`, { projectId }));

export const fetchCustomFieldsValues = restCall((association: Association, associationId: Id) =>
  get<CustomFieldValue[]>(`${association}s/${associationId}/fields`),
);

export const setCustomFieldValue = restCall(({ association, associationId, fieldId, value }: ValueChange) =>
  put(`${association}s/${associationId}/fields/${fieldId}`, { value }),
);

export const setCustomFieldsValue = (changes: ValueChange[]) =>
  sendBatch(changes.map((change) => setCustomFieldValue.request(change)));

export const setVisibility = restCall((id: Id, visible: boolean, roles: string[]) =>
  post(`fields/${id}/${visible ? 'reveal' : 'hide'}`, { roles }),
);

export const addCustomFieldOptions = restCall((id: Id, options: unknown[]) =>
  put(`fields/${id}/options`, { options }),
);

export const removeCustomFieldOptions = restCall((id: Id, options: unknown[]) =>
  del(`fields/${id}/options`, { options }),
);

export const updateCustomFieldOption = restCall(
  (id: Id, optionId: Id, { value, color }: { value?: string; color?: string }) =>
    put(`fields/${id}/options/${optionId}`, { value, color }),
);

/** Merges other fields into this one. */
export const mergeCustomFields = restCall((id: Id, fieldIds: Id[]) =>
  put(`fields/${id}/merge`, { merge_fields: fieldIds }),
);

export const customFieldsWorkers = [
  createFamily('CUSTOM_FIELD_CREATE', createCustomField, ['customField'], ({ id, options }) => ({
    customFieldId: id,
    options,
  })),
  listFamily('CUSTOM_FIELDS_FETCH', fetchCustomFields, 'customFields'),
  recordFamily('CUSTOM_FIELD_FETCH', fetchCustomField, 'customFieldId', 'customField'),
  family('CUSTOM_FIELDS_VALUES_FETCH', fetchCustomFieldsValues, ['association', 'associationId'], {
    successPayload: (values, { payload }) => ({ values, ...payload }),
  }),
  family('CUSTOM_FIELD_UPDATE', updateCustomField, ['customFieldId', 'customFieldProps'], 'customField'),
  family(
    'CUSTOM_FIELD_ATTACH',
    attachCustomField,
    ['customFieldId', 'projectId', 'association'],
    'customField',
  ),
  family('CUSTOM_FIELD_REMOVE', removeCustomField, ['customFieldId', 'projectId']),
  family(
    'CUSTOM_FIELD_VALUE_SET',
    setCustomFieldValue,
    ['payload'],
    {},
    ({ association, associationId }) => ({
      [`${association}Id`]: associationId,
    }),
  ),
  bulkFamily('CUSTOM_FIELDS_VALUE_SET', setCustomFieldsValue, ['updateProps'], 'taskId'),
];
