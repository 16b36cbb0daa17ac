import type { CalendarEventRecord, ExternalCalendarRecord } from '@/store/records';
import { changeBuckets, createSlice, on } from '@/store/entity_slice';
import { fetchedFirst } from '@/store/record_list';
import type { FetchState, OwnerFetchStates } from '@/store/shapes';

/** The events of every calendar stand in one list. */
export interface ExternalCalendarState {
  events: CalendarEventRecord[];
  calendars: ExternalCalendarRecord[];
  /** events by provider and calendar id, calendars by provider */
  fetchInfo: { events: OwnerFetchStates; calendars: OwnerFetchStates };
}

const initialState: ExternalCalendarState = {
  events: [],
  calendars: [],
  fetchInfo: { events: {}, calendars: { google: {}, microsoft: {} } },
};

export const getEventsKeyFromPayload = (calendar: { provider: string; calendarId: string }): string =>
  `${calendar.provider}_${calendar.calendarId}`;

const mark = (state: ExternalCalendarState, payload: any, marks: FetchState): ExternalCalendarState =>
  changeBuckets(state, [['events', getEventsKeyFromPayload(payload)]], (bucket) => ({ ...bucket, ...marks }));

export const externalCalendar = createSlice(
  initialState,
  {
    ...on(['TEAM_CHANGE', 'RESET_STORE'], () => ({
      events: [],
      calendars: [],
      fetchInfo: { events: {}, calendars: {} },
    })),

    EXTERNAL_CALENDAR_EVENTS_FETCH_REQUESTED: (state, payload) => mark(state, payload, { loading: true }),
    EXTERNAL_CALENDAR_EVENTS_FETCH_SUCCEEDED: (state, payload) =>
      payload.events
        ? mark({ ...state, events: fetchedFirst(state.events, payload.events) }, payload, {
            loading: false,
            fetched: true,
            error: false,
            hasMore: !!payload.nextPageToken,
          })
        : state,
    EXTERNAL_CALENDAR_EVENTS_FETCH_FAILED: (state, payload) =>
      mark(state, payload, { loading: false, fetched: true, error: true }),
    EXTERNAL_CALENDAR_SET_REQUESTED: (state) => ({
      ...state,
      events: [],
      fetchInfo: { ...state.fetchInfo, events: {} },
    }),
  },
  [],
);
