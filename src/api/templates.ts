import type { Id, TemplateRecord } from '@/store/records';

import { del, get, post, put, restCall } from './requests/call';
import { createFamily, family, listFamily, recordFamily } from './requests/families';
import type { Page } from './requests/fields';

type TemplateType = NonNullable<TemplateRecord['type']>;

interface NewTemplate extends Partial<TemplateRecord> {
  /** the record that it is made from */
  resource_id?: Id;
  fields?: unknown;
  children?: unknown;
  options?: unknown;
}

export const fetchTemplates = restCall(({ type, offset, limit }: Page & { type?: TemplateType }) =>
  get('templates/v2', { type, offset, limit }),
);

export const fetchRemovedTemplates = restCall(({ offset, limit }: Page) =>
  get('templates/trash', { offset, limit }),
);

export const createTemplate = restCall((template: NewTemplate) => {
  const { type, name, description, resource_id, fields, json, children, options } = template;
  return post<{ id: Id }>(`templates/${type}`, {
    name,
    description,
    resource_id,
    fields,
    json,
    children,
    options,
  });
});

export const fetchTemplate = restCall((id: Id) =>
  get<TemplateRecord>(`templates/${id}`, undefined, { requires: 'id' }),
);

export const updateTemplate = restCall(
  (id: Id, { name, description, json }: Partial<TemplateRecord>, isVersion2?: boolean) =>
    put(`templates/${isVersion2 ? 'v2/' : ''}${id}`, { name, description, json }),
);

export const removeTemplate = restCall((id: Id) => del(`templates/${id}`));

export const fetchPublicTemplate = restCall((id: Id, token?: string) =>
  get<TemplateRecord>(`templates/public/${id}`, undefined, { token, requires: 'id' }),
);

export const addPublicTemplate = restCall((resourceId: Id, name: string) =>
  post('templates/addTemplate', { resource_id: resourceId, name }),
);

export const fetchResourceChildrenForTemplate = restCall((type: TemplateType, resourceId: Id) =>
  get<unknown>(
    'templates/resource_children',
    { type, resource_id: resourceId },
    { read: (body) => body.resources },
  ),
);

export const recoverRemovedTemplates = restCall((items: unknown[]) => put('templates/recover', { items }));

/** Has a template written from a prompt. The answer describes the service's job. */
export const generateAITemplate = restCall((type: TemplateType, prompt: string, language?: string) =>
  get(`templates/ai/${type}`, { prompt, language }),
);

export const migrateTemplate = restCall((id: Id) => post(`templates/migrate/${id}`));

export const templatesWorkers = [
  listFamily('TEMPLATES_FETCH', fetchTemplates, 'templates'),
  createFamily('TEMPLATE_CREATE', createTemplate, ['template'], ({ id }) => ({ templateId: id })),
  recordFamily('TEMPLATE_FETCH', fetchTemplate, 'templateId', 'template'),
  family('TEMPLATE_UPDATE', updateTemplate, ['templateId', 'templateProps', 'isVersion2'], 'template'),
  family('TEMPLATE_REMOVE', removeTemplate, ['templateId']),
];
