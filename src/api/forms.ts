import { convertToFormData } from '@/core/utils';
import type { FormRecord, Id } from '@/store/records';

import { del, get, post, put, restCall } from './requests/call';
import { createFamily, family, listFamily, recordFamily } from './requests/families';
import type { Page } from './requests/fields';

export const fetchForms = restCall(({ projectId, offset, limit }: Page & { projectId?: Id }) =>
  get('forms', { project_id: projectId, offset, limit }),
);

export const fetchRemovedForms = restCall(({ offset, limit }: Page) => get('forms/trash', { offset, limit }));

export const createForm = restCall((form: Partial<FormRecord>) => {
  const { project_id, target_task_group_id, target_list_id, meta, success, multi_submit, fields } = form;
  return post<{ id: Id }>('forms', {
    automation: form.automation || undefined,
    project_id,
    target_task_group_id,
    target_list_id,
    meta,
    success,
    multi_submit,
    fields,
  });
});

export const fetchForm = restCall((id: Id, token?: string) =>
  get<FormRecord>(`forms/${id}`, undefined, { token, requires: 'id' }),
);

export const updateForm = restCall((id: Id, props: Partial<FormRecord>) => {
  const { automation, meta, success, multi_submit, fields } = props;
  return post(`forms/${id}`, {
    automation,
    target_task_group_id: props.target_task_group_id || undefined,
    target_list_id: props.target_list_id || undefined,
    meta,
    success,
    multi_submit,
    fields,
  });
});

export const removeForm = restCall((id: Id) => del(`forms/${id}`));

export const getFormResponses = restCall((formId: Id) => get('forms/responses', { form_id: formId }));

export const submitForm = restCall((response: object, token?: string) =>
  post('forms/response', convertToFormData(response), { token, quiet: true }),
);

export const recoverRemovedForms = restCall((items: unknown[]) => put('forms/recover', { items }));

export const formsWorkers = [
  listFamily('FORMS_FETCH', fetchForms, 'forms'),
  createFamily('FORM_CREATE', createForm, ['form'], ({ id }) => ({ formId: id })),
  recordFamily('FORM_FETCH', fetchForm, 'formId', 'form'),
  family('FORM_UPDATE', updateForm, ['formId', 'formProps'], 'form'),
  family('FORM_REMOVE', removeForm, ['formId']),
];
