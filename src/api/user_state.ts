import type { Id, UserStateRecord } from '@/store/records';

import { get, post, restCall } from './requests/call';
import { family } from './requests/families';
import { toMessage } from './requests/request_worker';

export const fetchUserState = restCall(() => get<UserStateRecord>('state'));

/** The chats that the user keeps in the list. */
export const updateChatsUserState = restCall(({ visible }: { visible: string[] }) =>
  post('state/chats', { ids: visible }),
);

export const updateSubteamsUserState = restCall(({ collapsed }: { collapsed: Id[] }) =>
  post('state/subteams', { ids: collapsed }),
);

export const updateSubteamConfigUserState = restCall((subteamId: Id, subteamState: object) =>
  post(`state/subteams/${subteamId}`, subteamState),
);

export const updateOrderState = restCall(
  ({ projects_order, subteams_order }: Pick<UserStateRecord, 'projects_order' | 'subteams_order'>) =>
    post('state/order', { projects_order, subteams_order }),
);

export const updateTimeReportState = restCall(
  ({ range, selected_projects }: { range?: unknown; selected_projects?: Id[] }) =>
    post('state/time_report', { range, selected_projects }),
);

export const userStateWorkers = [
  family('USER_STATE_FETCH', fetchUserState, [], {
    successPayload: (state, { payload }) => ({ state, ...payload }),
    errorPayload: (error, { payload }) => ({ ...toMessage(error), ...payload }),
  }),
  family('USER_STATE_CHATS_UPDATE', updateChatsUserState, ['payload'], 'state'),
  family(
    'USER_STATE_SUBTEAM_CONFIG_UPDATE',
    updateSubteamConfigUserState,
    ['subteamId', 'subteamState'],
    'state',
    null,
  ),
  family('USER_STATE_SUBTEAMS_UPDATE', updateSubteamsUserState, ['payload'], 'state'),
  family('USER_STATE_ORDER_UPDATE', updateOrderState, ['payload'], 'state'),
  family('USER_STATE_TIME_REPORT_UPDATE', updateTimeReportState, ['payload'], 'state'),
];
