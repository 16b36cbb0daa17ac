/*
 * Keeps the user's connected calendars, identified by provider, calendar id and type together,
 * since one id alone may occur twice. Fetches and add events are joined with the stored list, and
 * remove events take calendars out by the same key.
 */
import { removeDupes } from '@/core/utils/records';
import type { ConnectedCalendarRecord } from '@/store/records';
import { createSlice, listFetch, onItems } from '@/store/entity_slice';
import { dropRecords } from '@/store/record_list';
import type { EntitySlice, FetchState } from '@/store/shapes';

export type ConnectedCalendarsState = EntitySlice<ConnectedCalendarRecord, { user: FetchState }>;

const initialState: ConnectedCalendarsState = { items: [], fetchInfo: { user: {} } };

// The same calendar may be connected twice: to be viewed, and to be kept in step.
const getKey = ({ provider, calendarId, type }: ConnectedCalendarRecord) =>
  JSON.stringify([provider, calendarId, type]);

/**
 * The order of the arguments matters: a fetch puts its own calendars ahead of the stored ones, an
 * add event puts the stored ones ahead.
 */
const join = (winning: ConnectedCalendarRecord[], others: ConnectedCalendarRecord[]) =>
  removeDupes([...winning, ...others], getKey);

export const connectedCalendars = createSlice(initialState, {
  ...listFetch('CONNECTED_CALENDARS_FETCH', 'calendars', {
    buckets: () => [['user']],
    merge: (stored, fetched) => join(fetched, stored),
  }),
  CONNECTED_CALENDARS_ADD_SOCKET: onItems<ConnectedCalendarRecord>((items, { calendars = [] }) =>
    join(items, calendars),
  ),
  CONNECTED_CALENDARS_REMOVE_SOCKET: onItems<ConnectedCalendarRecord>((items, { calendars = [] }) => {
    // Matching the whole key leaves a second connection of the same calendar in place if its type
    // differs.
    const removed: string[] = calendars.map(getKey);
    return dropRecords(items, (calendar) => removed.includes(getKey(calendar)));
  }),
});
