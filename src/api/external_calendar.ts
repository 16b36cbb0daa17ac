import type { CalendarEventRecord, ExternalCalendarRecord } from '@/store/records';

import { del, get, post, put, restCall } from './requests/call';
import { createFamily, family, listFamily, recordFamily } from './requests/families';
import { type Page, segment } from './requests/fields';
import { toMessage } from './requests/request_worker';

type CalendarProvider = 'google' | 'microsoft';

// The ids are the provider's: holiday calendars have "#" in theirs, which would cut the path.
const calendarPath = (provider: CalendarProvider, calendarId: string) =>
  `${provider}/calendars/${segment(calendarId)}`;
const eventPath = (provider: CalendarProvider, calendarId: string, eventId: string) =>
  `${calendarPath(provider, calendarId)}/events/${segment(eventId)}`;

/** The providers name their lists and fields differently; here both get `items`, each with `name` and `provider`. */
const readRelayed = (provider: CalendarProvider, microsoftName: string) => (body: any) =>
  provider === 'microsoft'
    ? { items: (body.value ?? []).map((item: any) => ({ ...item, provider, name: item[microsoftName] })) }
    : {
        ...body,
        items: (body.items ?? []).map((item: any) => ({ ...item, provider, name: item.summary })),
      };

export const fetchCalendars = restCall((provider: CalendarProvider, { offset, limit }: Page) =>
  get<{ items: ExternalCalendarRecord[]; hasMore?: boolean }>(
    `${provider}/calendars`,
    { offset, limit },
    { read: readRelayed(provider, 'name') },
  ),
);

export const fetchCalendar = restCall((provider: CalendarProvider, calendarId: string) =>
  get<ExternalCalendarRecord>(calendarPath(provider, calendarId)),
);

const eventBody = ({ start, end, summary, description }: EventProps) => ({
  start,
  end,
  summary,
  description,
});

interface EventProps extends Partial<CalendarEventRecord> {
  description?: string;
}

export const createEvent = restCall((provider: CalendarProvider, calendarId: string, event: EventProps) =>
  post<{ id: string }>(`${calendarPath(provider, calendarId)}/events`, eventBody(event)),
);

interface EventsPage {
  items: CalendarEventRecord[];
  nextPageToken?: string;
}

export const fetchEvents = restCall(
  (provider: CalendarProvider, calendarId: string, { pageToken }: { pageToken?: string }) =>
    get<EventsPage>(
      `${calendarPath(provider, calendarId)}/events`,
      { pageToken },
      { read: readRelayed(provider, 'subject') },
    ),
);

export const updateEvent = restCall(
  (provider: CalendarProvider, calendarId: string, eventId: string, props: EventProps) =>
    put(eventPath(provider, calendarId, eventId), eventBody(props)),
);

export const removeEvent = restCall((provider: CalendarProvider, calendarId: string, eventId: string) =>
  del(eventPath(provider, calendarId, eventId)),
);

export const watchCalendar = restCall((provider: CalendarProvider, calendarId: string) =>
  post(`${calendarPath(provider, calendarId)}/watch`, undefined, { quiet: true }),
);

export const unwatchCalendar = restCall((provider: CalendarProvider, calendarId: string) =>
  del(`${calendarPath(provider, calendarId)}/watch`, undefined, { quiet: true }),
);

export const createCalendar = restCall((provider: CalendarProvider, summary: string) =>
  post(`${provider}/calendars`, { summary }),
);

export const removeSyncEvents = restCall((provider: CalendarProvider, calendarId: string) =>
  del(`${calendarPath(provider, calendarId)}/sync_events`),
);

export const externalCalendarWorkers = [
  listFamily('EXTERNAL_CALENDARS_FETCH', fetchCalendars, 'calendars', 'items', ['provider', 'payload']),
  recordFamily('EXTERNAL_CALENDAR_FETCH', fetchCalendar, 'calendarId', 'calendar', [
    'provider',
    'calendarId',
  ]),
  createFamily(
    'EXTERNAL_CALENDAR_EVENT_CREATE',
    createEvent,
    ['provider', 'calendarId', 'event'],
    ({ id }) => ({ eventId: id }),
  ),
  family('EXTERNAL_CALENDAR_EVENTS_FETCH', fetchEvents, ['provider', 'calendarId', 'payload'], {
    successPayload: ({ items, hasMore, nextPageToken }, { payload }) => ({
      events: items,
      hasMore,
      nextPageToken,
      ...payload,
    }),
    errorPayload: (error, { payload }) => ({ ...toMessage(error), ...payload }),
  }),
  family(
    'EXTERNAL_CALENDAR_EVENT_UPDATE',
    updateEvent,
    ['provider', 'calendarId', 'eventId', 'eventProps'],
    'event',
  ),
  family('EXTERNAL_CALENDAR_EVENT_REMOVE', removeEvent, ['provider', 'calendarId', 'eventId']),
];
