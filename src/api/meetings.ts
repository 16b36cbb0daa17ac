import type { Id } from '@/store/records';

import { get, post, restCall } from './requests/call';

const meetingCalls = <Meeting>(provider: 'zoom' | 'webex') => ({
  /** Creates a meeting for a chat; `options` are the provider's own. */
  create: restCall((chatId: Id, options?: object) =>
    post<{ meeting: Meeting }>(`${provider}/create`, { chat_id: chatId, ...options }),
  ),
  getSignature: restCall((meetingId: string, role: number | string) =>
    get(`${provider}/signature`, { meeting_id: meetingId, role }),
  ),
});

export const zoom = meetingCalls<{ start_url: string }>('zoom');
export const webex = meetingCalls<{ webLink: string }>('webex');
