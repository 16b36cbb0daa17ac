import { createUuid } from '@/core/utils';
import { countDepartures, dispatchPromise } from '@/store';
import type { CalendarEventRecord, ConnectedCalendarRecord } from '@/store/records';

// Calendars of outside services, and their events.

type Provider = ConnectedCalendarRecord['provider'];
type EventProps = Partial<CalendarEventRecord> & { description?: string };

export const fetchCalendars = (provider: Provider): Promise<any> =>
  dispatchPromise({ type: 'EXTERNAL_CALENDARS_FETCH_REQUESTED', payload: { provider } });

export const fetchCalendar = (provider: Provider, calendarId: string): Promise<any> =>
  dispatchPromise({ type: 'EXTERNAL_CALENDAR_FETCH_REQUESTED', payload: { provider, calendarId } });

/** Page after page, until the calendar ends or the user has left the team; resolves with the last one. */
export async function fetchEvents(provider: Provider, calendarId: string): Promise<any> {
  const start = countDepartures();
  const tokens = new Set<string>();
  for (let pageToken: string | undefined; ;) {
    const page = await dispatchPromise({
      type: 'EXTERNAL_CALENDAR_EVENTS_FETCH_REQUESTED',
      payload: { provider, calendarId, pageToken },
    });
    pageToken = page?.nextPageToken;
    // A token that comes again would lead round in a circle.
    if (!pageToken || tokens.has(pageToken) || countDepartures() !== start) return page;
    tokens.add(pageToken);
  }
}

export const createEvent = (provider: Provider, calendarId: string, fields: EventProps): Promise<any> =>
  dispatchPromise({
    type: 'EXTERNAL_CALENDAR_EVENT_CREATE_REQUESTED',
    payload: {
      provider,
      calendarId,
      event: { start: {}, end: {}, summary: '', description: '', ...fields, id: createUuid() },
    },
  });

/** With `preventSave` only the store changes. */
export const updateEvent = (
  provider: Provider,
  calendarId: string,
  eventId: string,
  eventProps: EventProps,
  preventSave?: boolean,
): Promise<any> =>
  dispatchPromise({
    type: 'EXTERNAL_CALENDAR_EVENT_UPDATE_REQUESTED',
    payload: { provider, calendarId, eventId, eventProps },
    preventSave,
  });

export const removeEvent = (provider: Provider, calendarId: string, eventId: string): Promise<any> =>
  dispatchPromise({
    type: 'EXTERNAL_CALENDAR_EVENT_REMOVE_REQUESTED',
    payload: { provider, calendarId, eventId },
  });

export const setCurrentCalendar = (provider: Provider, calendarId: string): Promise<any> =>
  dispatchPromise({ type: 'EXTERNAL_CALENDAR_SET_REQUESTED', payload: { provider, calendarId } });
