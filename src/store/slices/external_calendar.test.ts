import { connectedCalendars } from './connected_calendars';
import { externalCalendar, getEventsKeyFromPayload } from './external_calendar';

const calendar = { provider: 'google' as const, calendarId: 'work' };

it('stops loading a calendar whose events cannot be fetched, and keeps those it has', () => {
  const page = { ...calendar, events: [{ id: 'e1' }], nextPageToken: '2' };
  const state = [
    { type: 'EXTERNAL_CALENDAR_EVENTS_FETCH_REQUESTED', payload: calendar },
    { type: 'EXTERNAL_CALENDAR_EVENTS_FETCH_SUCCEEDED', payload: page },
    { type: 'EXTERNAL_CALENDAR_EVENTS_FETCH_REQUESTED', payload: calendar },
    { type: 'EXTERNAL_CALENDAR_EVENTS_FETCH_FAILED', payload: calendar },
  ].reduce(externalCalendar, externalCalendar(undefined, { type: '' }));
  expect(state.events).toEqual([{ id: 'e1' }]);
  expect(state.fetchInfo.events[getEventsKeyFromPayload(calendar)]).toEqual({
    loading: false,
    fetched: true,
    error: true,
    hasMore: true,
  });
});

it('tells a calendar to view from the same one to keep in step', () => {
  const view = { ...calendar, type: 'view' as const };
  const sync = { ...calendar, type: 'sync' as const };
  const state = [
    { type: 'CONNECTED_CALENDARS_FETCH_SUCCEEDED', payload: { calendars: [view] } },
    { type: 'CONNECTED_CALENDARS_ADD_SOCKET', payload: { calendars: [sync, view] } },
  ].reduce(connectedCalendars, connectedCalendars(undefined, { type: '' }));
  expect(state.items).toEqual([view, sync]);
  const removed = { type: 'CONNECTED_CALENDARS_REMOVE_SOCKET', payload: { calendars: [view] } };
  expect(connectedCalendars(state, removed).items).toEqual([sync]);
});
