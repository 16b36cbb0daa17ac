import { useSelector } from 'react-redux';
import { weakMapMemoize } from 'reselect';
import { fetchConnectedCalendars, makeGetViewCalendars } from '@/domain/connected_calendars';
import { fetchExternalAccounts } from '@/domain/external_accounts/actions';
import { makeGetExternalAccountByProvider } from '@/domain/external_accounts/selectors';
import { fetchEvents } from '@/domain/external_calendar';
import { useFetchedList } from '@/domain/fetch_missing';
import type { ConnectedCalendarRecord, ExternalAccountRecord, Id } from '@/store/records';
import type { RootState } from '@/store/root_reducer';
import { getEventsKeyFromPayload } from '@/store/slices/external_calendar';

// They draw nothing, and bring the outside calendars into the store.

const getViewCalendars = makeGetViewCalendars();
const getAccount = makeGetExternalAccountByProvider();

/** Those to be shown. Without the user's own account at the provider the service can't ask for the events. */
const getReadableCalendars = weakMapMemoize(
  (calendars: readonly ConnectedCalendarRecord[], accounts: readonly ExternalAccountRecord[]) =>
    getViewCalendars(calendars).filter(({ provider }) => getAccount(accounts, provider)),
);
const getCalendars = ({ connectedCalendars, externalAccounts }: RootState) =>
  getReadableCalendars(connectedCalendars.items, externalAccounts.items);

/** The calendars that the user has connected, and their events. */
export function ConnectedCalendarsFetcher() {
  // They come with the team, but late, and nobody else asks again when that has failed.
  useFetchedList(
    ({ externalAccounts }) => externalAccounts.fetchInfo.user,
    () => fetchExternalAccounts(),
  );
  useFetchedList(({ connectedCalendars }) => connectedCalendars.fetchInfo.user, fetchConnectedCalendars);
  return useSelector(getCalendars).map((calendar) => (
    <CalendarEventsFetcher key={getEventsKeyFromPayload(calendar)} {...calendar} />
  ));
}

function CalendarEventsFetcher({ provider, calendarId }: ConnectedCalendarRecord) {
  const key = getEventsKeyFromPayload({ provider, calendarId });
  useFetchedList(
    ({ externalCalendar }) => externalCalendar.fetchInfo.events[key],
    () => fetchEvents(provider, calendarId),
  );
  return null;
}

export type FetchProgress = 'loading' | 'loaded' | 'failed';

/** How much of the user's calendar is there. */
export const useFetchProgress = (userId: Id | null | undefined): FetchProgress =>
  useSelector((state: RootState) => {
    const { tasks, connectedCalendars, externalAccounts, externalCalendar } = state;
    const lists = [
      // They say whose events are to follow.
      externalAccounts.fetchInfo.user,
      tasks.fetchInfo['user-open']?.[userId ?? ''],
      connectedCalendars.fetchInfo.user,
      ...getCalendars(state).map(
        (calendar) => externalCalendar.fetchInfo.events[getEventsKeyFromPayload(calendar)],
      ),
    ];
    if (lists.some((list) => list?.error)) return 'failed';
    // Between two pages nothing loads for a moment.
    return lists.every((list) => list?.fetched && !list.loading && !list.hasMore) ? 'loaded' : 'loading';
  });
