import type { AppRecord, Id } from '@/store/records';

import { del, get, post, put, restCall } from './requests/call';
import { createFamily, family, listFamily, recordFamily } from './requests/families';
import type { Page } from './requests/fields';

export const fetchApps = restCall(({ offset, limit }: Page) => get('apps', { offset, limit }));

export const createApp = restCall(({ name, description, scopes, redirect_urls }: Partial<AppRecord>) =>
  post<AppRecord>('apps', { name, description, scopes, redirect_urls }, { read: (body) => body.app }),
);

export const fetchApp = restCall((id: Id, token?: string) =>
  get<AppRecord>(`apps/${id}`, undefined, { token, requires: 'id' }),
);

export const updateApp = restCall(
  (id: Id, { name, description, scopes, redirect_urls }: Partial<AppRecord>) =>
    put(`apps/${id}`, { name, description, scopes, redirect_urls }),
);

export const removeApp = restCall((id: Id) => del(`apps/${id}`));

export const authorize = restCall((id: Id, token?: string) =>
  put(`apps/authenticate/${id}`, undefined, { token }),
);

export const createWebhook = restCall((appId: Id, endpoint: string, event: string) =>
  post('api/webhooks', { app_id: appId, endpoint, event }),
);

export const updateWebhook = restCall((id: Id, changes: object) => put(`api/webhooks/${id}`, changes));

export const removeWebhook = restCall((id: Id, appId: Id) => del(`api/webhooks/${id}`, { app_id: appId }));

export const fetchWebhooks = restCall(({ appId, offset, limit }: Page & { appId: Id }) =>
  get(`api/webhooks/${appId}`, { offset, limit }),
);

export const appsWorkers = [
  listFamily('APPS_FETCH', fetchApps, 'apps', 'apps'),
  createFamily('APP_CREATE', createApp, ['app'], (app) => ({ appId: app.id, app })),
  recordFamily('APP_FETCH', fetchApp, 'appId', 'app'),
  family('APP_UPDATE', updateApp, ['appId', 'appProps'], 'app'),
  family('APP_REMOVE', removeApp, ['appId']),
];
