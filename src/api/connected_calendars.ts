import type { ConnectedCalendarRecord } from '@/store/records';

import { del, get, post, restCall } from './requests/call';
import { family, listFamily } from './requests/families';

/** The whole list at once. It takes no offset, so an answer that promises more would be asked for again and again. */
export const fetchConnectedCalendars = restCall(() =>
  get<{ calendars: ConnectedCalendarRecord[]; hasMore: boolean }>('users/me/calendars', undefined, {
    read: (body) => ({ ...body, hasMore: false }),
  }),
);

export const addConnectedCalendars = restCall((calendars: ConnectedCalendarRecord[]) =>
  post('users/me/calendars', { calendars }),
);

export const removeConnectedCalendars = restCall((calendars: ConnectedCalendarRecord[]) =>
  del('users/me/calendars', { calendars }),
);

export const connectedCalendarsWorkers = [
  listFamily('CONNECTED_CALENDARS_FETCH', fetchConnectedCalendars, 'calendars', 'calendars', []),
  family('CONNECTED_CALENDARS_ADD', addConnectedCalendars, ['calendars'], 'calendar'),
  family('CONNECTED_CALENDARS_REMOVE', removeConnectedCalendars, ['calendars']),
];
