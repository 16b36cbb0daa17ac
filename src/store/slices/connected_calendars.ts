import type { ConnectedCalendarRecord } from '@/store/records';
import type { Action, EntitySlice, FetchState } from '@/store/shapes';

export type ConnectedCalendarsState = EntitySlice<ConnectedCalendarRecord, { user: FetchState }>;

export const initialState: ConnectedCalendarsState = { items: [], fetchInfo: { user: {} } };

export const connectedCalendars = (state = initialState, _action: Action): ConnectedCalendarsState => state;
