import { renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { useDefaultEndTime, useDefaultStartTime } from '@/domain/teams/hooks';
import { useUserIsOnline, useUsers, useUsersOnlineStatus } from '@/domain/users/hooks';
import { useActiveUserStatus, useActiveUserStatuses } from '@/domain/users/statuses';
import { store } from '@/store';
import type { TeamRecord, UserStatusRecord } from '@/store/records';

jest.mock('@/domain/users/statuses');

const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>;
const read = <Result,>(useIt: () => Result) => renderHook(useIt, { wrapper }).result.current;

const statuses = [{ id: 's1', user_id: 'a-away', online: false }] as UserStatusRecord[];
const setTeam = (team: Partial<TeamRecord>) =>
  store.dispatch({ type: 'TEAM_FETCH_SUCCEEDED', payload: { team: { id: 't1', ...team } } });

beforeEach(() => {
  jest
    .mocked(useActiveUserStatus)
    .mockImplementation((id) => statuses.find(({ user_id }) => user_id === id) ?? null);
  jest
    .mocked(useActiveUserStatuses)
    .mockImplementation((ids) => statuses.filter(({ user_id }) => ids.includes(user_id)));
  store.dispatch({ type: 'TEAM_CHANGE' });
});

it('shows who is there', () => {
  const add = (id: string, online: boolean) => ({
    id,
    user_id: `a-${id}`,
    name: id,
    role: 'regular',
    online,
  });
  const users = [add('bo', true), add('away', true), add('ann', false)];
  store.dispatch({ type: 'USERS_FETCH_SUCCEEDED', payload: { users } });
  store.dispatch({ type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user: add('me', false) } });
  setTeam({ owner: 'bo', members: ['ann', 'away', 'me'] });

  expect(read(() => useUsers().data.map(({ id }) => id))).toEqual(['me', 'ann', 'away', 'bo']);
  const ids = ['ann', 'me', 'nobody', 'away', 'bo'];
  const online = [false, true, false, false, true];
  expect(read(() => useUsersOnlineStatus(ids)).map((user) => user.online)).toEqual(online);
  expect(ids.map((id) => read(() => useUserIsOnline(id)))).toEqual(online);
});

describe("the team's working hours on this device", () => {
  const hour = 3600;
  it.each<[string, Partial<TeamRecord>, number, number]>([
    ['west of the team', { team_timezone: 'Africa/Maputo' }, 2 * hour, 10 * hour],
    ['without a time zone', {}, 9 * hour, 17 * hour],
    ['in an unknown time zone', { team_timezone: 'Mars/Base' }, 9 * hour, 17 * hour],
    ['unset', { team_opening_hours: 0, team_closing_hours: null, team_timezone: 'Asia/Tokyo' }, 0, 86340],
  ])('%s', (_case, team, start, end) => {
    jest.spyOn(Date.prototype, 'getTimezoneOffset').mockReturnValue(5 * 60); // UTC-5
    setTeam({ team_opening_hours: 9 * hour, team_closing_hours: 17 * hour, ...team });
    expect([read(useDefaultStartTime), read(useDefaultEndTime)]).toEqual([start, end]);
    jest.restoreAllMocks();
  });
});
