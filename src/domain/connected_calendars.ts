import { NO_ITEMS } from '@/domain/list_selector';
import { dispatchPromise, fetchResources } from '@/store';
import type { ConnectedCalendarRecord } from '@/store/records';
import { weakMapMemoize } from 'reselect';

// The calendars of outside accounts that the user has connected: of type "view" to be shown in the app, of type
// "sync" for the service's own use.

type Calendar = ConnectedCalendarRecord;
type Calendars = readonly Calendar[];

export const fetchConnectedCalendars = (fetchAll?: boolean): Promise<any> =>
  fetchResources('CONNECTED_CALENDARS_FETCH_REQUESTED', {}, fetchAll);

/** With `preventSave` only the store changes. */
export const addConnectedCalendars = (calendars: Calendar[], preventSave?: boolean): Promise<any> =>
  dispatchPromise({ type: 'CONNECTED_CALENDARS_ADD_REQUESTED', payload: { calendars }, preventSave });

export const removeConnectedCalendars = (calendars: Calendar[]): Promise<any> =>
  dispatchPromise({ type: 'CONNECTED_CALENDARS_REMOVE_REQUESTED', payload: { calendars } });

const getCalendars = weakMapMemoize(
  (calendars: Calendars, type: Calendar['type'], provider?: Calendar['provider']): Calendars => {
    const found = calendars.filter((one) => one.type === type && (!provider || one.provider === provider));
    return found.length ? found : NO_ITEMS;
  },
);

export const makeGetSyncCalendars = () => (calendars: Calendars) => getCalendars(calendars, 'sync');
export const makeGetSyncCalendarByProvider =
  () =>
  (calendars: Calendars, provider: Calendar['provider']): Calendar | undefined =>
    getCalendars(calendars, 'sync', provider)[0];
export const makeGetViewCalendars = () => (calendars: Calendars) => getCalendars(calendars, 'view');
export const makeGetViewCalendarsByProvider = () => (calendars: Calendars, provider: Calendar['provider']) =>
  getCalendars(calendars, 'view', provider);
