import type { AutomationRecord, Id } from '@/store/records';

import { del, get, post, put, restCall } from './requests/call';
import { createFamily, family, listFamily, recordFamily } from './requests/families';
import type { Page } from './requests/fields';

type ListedAutomation = AutomationRecord & { _id?: Id };

/** This resource spells the project `projectId`, and its lists name records by `_id`. */
export const fetchAutomations = restCall(({ projectId, offset, limit }: Page & { projectId?: Id }) =>
  get<{ items: AutomationRecord[]; hasMore?: boolean }>(
    'automations',
    { projectId, offset, limit },
    {
      read: ({ automations, hasMore }) => ({
        hasMore,
        items: automations.map(({ _id, ...automation }: ListedAutomation) => ({
          ...automation,
          id: _id || automation.id,
        })),
      }),
    },
  ),
);

export const createAutomation = restCall(
  ({ projectId, name, color, trigger, action }: Partial<AutomationRecord>) =>
    post<ListedAutomation>(
      'automations',
      { projectId, name, color, trigger, action },
      {
        quiet: true,
        read: (body) => {
          if (body.existing) throw body; // there is one like it already; the body says so
          return body.automation;
        },
      },
    ),
);

export const fetchAutomation = restCall((id: Id) =>
  get<AutomationRecord>(`automations/${id}`, undefined, { requires: 'id' }),
);

export const updateAutomation = restCall(
  (id: Id, { projectId, name, color, trigger, action, disabled }: Partial<AutomationRecord>) =>
    put(`automations/${id}`, { projectId, name, color, trigger, action, disabled }),
);

export const removeAutomation = restCall((id: Id) => del(`automations/${id}`));

export const automationsWorkers = [
  listFamily('AUTOMATIONS_FETCH', fetchAutomations, 'automations'),
  createFamily('AUTOMATION_CREATE', createAutomation, ['automation'], ({ id, _id }) => ({
    automationId: id || _id,
  })),
  recordFamily('AUTOMATION_FETCH', fetchAutomation, 'automationId', 'automation'),
  family('AUTOMATION_UPDATE', updateAutomation, ['automationId', 'automationProps'], 'automation'),
  family('AUTOMATION_REMOVE', removeAutomation, ['automationId']),
];
