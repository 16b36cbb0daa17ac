import { AjaxService } from '@/core/request';
import { root } from '@/frame/root_worker';
import { startWorkers, store } from '@/store';
import { fetchEvents } from './external_calendar';

jest.mock('@/core/request', () => ({ ...jest.requireActual('@/core/request'), AjaxService: jest.fn() }));
const service = jest.mocked(AjaxService);
startWorkers(root);

const answer = (id: string, nextPageToken?: string) =>
  service.mockResolvedValueOnce({ data: { items: [{ id }], nextPageToken } } as never);
const getEvents = () => store.getState().externalCalendar.events.map(({ id }) => id);

beforeEach(() => {
  service.mockReset();
  store.dispatch({ type: 'RESET_STORE' });
});

it('fetches the events page after page', async () => {
  answer('a', 'two');
  answer('b', 'three');
  answer('c');
  await fetchEvents('google', 'work');
  expect(service.mock.calls.map(([{ params }]) => (params as any).pageToken)).toEqual([
    undefined,
    'two',
    'three',
  ]);
  expect(getEvents().sort()).toEqual(['a', 'b', 'c']);
});

it('ends with a token that comes again, and with the team', async () => {
  answer('a', 'two');
  answer('b', 'two');
  await fetchEvents('google', 'work');
  expect(service).toHaveBeenCalledTimes(2);

  answer('c', 'three');
  const fetched = fetchEvents('google', 'home');
  store.dispatch({ type: 'TEAM_CHANGE' });
  await fetched;
  expect(service).toHaveBeenCalledTimes(3);
  expect(getEvents()).toEqual([]);
});
