import type { CalendarEventRecord, ExternalCalendarRecord } from '@/store/records';
import type { Action, OwnerFetchStates } from '@/store/shapes';

export interface ExternalCalendarState {
  events: CalendarEventRecord[];
  calendars: ExternalCalendarRecord[];
  /** events by provider and calendar id, calendars by provider */
  fetchInfo: { events: OwnerFetchStates; calendars: OwnerFetchStates };
}

export const initialState: ExternalCalendarState = {
  events: [],
  calendars: [],
  fetchInfo: { events: {}, calendars: { google: {}, microsoft: {} } },
};

export const externalCalendar = (state = initialState, _action: Action): ExternalCalendarState => state;
