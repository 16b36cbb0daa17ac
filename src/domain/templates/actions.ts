import type * as api from '@/api/templates';
import type { TemplateType } from '@/core/enums';
import { createUuid } from '@/core/utils';
import { dispatchPromise, fetchResources } from '@/store';
import type { Id, TemplateRecord } from '@/store/records';

type NewTemplate = Parameters<typeof api.createTemplate>[0];

export const createTemplate = (props: NewTemplate): Promise<TemplateRecord> =>
  dispatchPromise({
    type: 'TEMPLATE_CREATE_REQUESTED',
    payload: { template: { type: 'project', name: '', ...props, id: createUuid() } },
  });

export const fetchTemplates = (type: TemplateType, fetchAll?: boolean): Promise<any> =>
  fetchResources('TEMPLATES_FETCH_REQUESTED', { type }, fetchAll);

export const fetchTemplate = (templateId: Id): Promise<TemplateRecord> =>
  dispatchPromise({ type: 'TEMPLATE_FETCH_REQUESTED', payload: { templateId } });

export const updateTemplate = (
  templateId: Id,
  templateProps: Partial<TemplateRecord>,
  isVersion2?: boolean,
  preventSave?: boolean,
): Promise<any> =>
  dispatchPromise({
    type: 'TEMPLATE_UPDATE_REQUESTED',
    payload: { templateId, templateProps, isVersion2 },
    preventSave,
  });

export const removeTemplate = (templateId: Id): Promise<any> =>
  dispatchPromise({ type: 'TEMPLATE_REMOVE_REQUESTED', payload: { templateId } });
