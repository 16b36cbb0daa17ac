import type { Id, ProjectTemplateRecord } from '@/store/records';
import type { Action } from '@/store/shapes';

import { del, get, post, restCall } from './requests/call';
import type { Page } from './requests/fields';
import { dispatchWithinTeam, toMessage, watch } from './requests/request_worker';

interface TemplatesQuery extends Page {
  category?: string;
}

interface TemplatesPage {
  templates: ProjectTemplateRecord[];
  hasMore?: boolean;
}

/** The service's older templates of whole projects, by category. */
export const fetchProjectTemplates = restCall(({ category, limit = 15, offset = 0 }: TemplatesQuery) =>
  get<TemplatesPage>('templates', { category, limit, offset }, { quiet: true }),
);

interface NewProjectTemplate {
  name: string;
  description?: string;
  options?: unknown;
  type?: string;
  project_id?: Id;
}

export const createProjectTemplate = restCall(
  ({ name, description, options, type, project_id }: NewProjectTemplate) =>
    post<ProjectTemplateRecord>(
      'templates',
      { name, description: description || undefined, options, type, project_id },
      { quiet: true, read: (body) => body.template },
    ),
);

export const removeProjectTemplate = restCall((id: Id) => del(`templates/${id}`, undefined, { quiet: true }));

interface TemplateFamily {
  type: string;
  send: (payload: any) => Promise<any>;
  success: (result: any, payload: any) => object;
  /** what a failure names besides its message */
  failure: (payload: any) => object;
  /** what the caller's promise resolves with */
  result?: (result: any) => unknown;
}

// These always go out: `preventSave` doesn't hold them back.
const templateFamily = ({ type, send, success, failure, result }: TemplateFamily) =>
  watch(type, async ({ payload, onComplete, onError }: Action) => {
    const dispatch = dispatchWithinTeam();
    try {
      const answer = await send(payload);
      dispatch(`${type}_SUCCEEDED`, () => success(answer, payload));
      onComplete?.(result?.(answer));
    } catch (error) {
      dispatch(`${type}_FAILED`, () => ({ ...failure(payload), ...toMessage(error) }));
      onError?.(error);
    }
  });

export const projectTemplatesWorkers = [
  templateFamily({
    type: 'PROJECT_TEMPLATES_FETCH',
    send: fetchProjectTemplates,
    success: ({ templates, hasMore }, { category }) => ({ templates, hasMore, category }),
    failure: ({ category }) => ({ category }),
    result: ({ templates, hasMore }) => ({ templates, hasMore }),
  }),
  templateFamily({
    type: 'PROJECT_TEMPLATE_CREATE',
    send: ({ template }) => createProjectTemplate(template),
    success: (template, payload) => ({ fragment: payload.template, template }),
    failure: ({ name, template }) => ({ name, fragment: template }),
    result: (template) => template,
  }),
  templateFamily({
    type: 'PROJECT_TEMPLATE_REMOVE',
    send: ({ templateId }) => removeProjectTemplate(templateId),
    success: (_answer, { templateId }) => ({ templateId }),
    failure: ({ templateId }) => ({ templateId }),
  }),
];
