import { act, renderHook } from '@testing-library/react';
import { queryClient, default as QueryProvider } from '@/cache/client';
import { getListKey } from '@/cache/lists';
import { QUERY_KEY, schemifyFn, useActiveUserStatus, useActiveUserStatuses } from './statuses';

const NOON = Date.parse('2024-05-02T12:00:00.000Z');
const at = (seconds: number) => new Date(NOON + seconds * 1000).toISOString();

beforeEach(() => void jest.useFakeTimers({ now: NOON }));
afterEach(() => void jest.useRealTimers());

it('follows the time: a status begins and ends by itself', () => {
  const status = { user_id: 'u1', start_date: at(-60) };
  queryClient.setQueryData(getListKey([QUERY_KEY]), [
    schemifyFn({ ...status, id: 'later', name: 'A', start_date: at(40), end_date: at(100) }),
    schemifyFn({ ...status, id: 'always', name: 'B' }),
    schemifyFn({ ...status, id: 'gone', name: 'A', removed: true }),
    schemifyFn({ ...status, id: 'past', name: 'A', end_date: at(-1) }),
    schemifyFn({ ...status, id: 'other', name: 'A', user_id: 'u2' }),
  ]);
  const people = ['u1', 'u2'];
  const { result } = renderHook(
    () => ({
      one: useActiveUserStatus('u1')?.id,
      all: useActiveUserStatuses(people).map(({ id }) => id),
    }),
    { wrapper: QueryProvider },
  );
  expect(result.current).toEqual({ one: 'always', all: ['other', 'always'] });
  // It shows a little before its time, lest the clocks of two devices disagree.
  act(() => void jest.advanceTimersByTime(30_000));
  expect(result.current).toEqual({ one: 'later', all: ['later', 'other', 'always'] });
  act(() => void jest.advanceTimersByTime(90_000));
  expect(result.current).toEqual({ one: 'always', all: ['other', 'always'] });
});
