import { renderHook } from '@testing-library/react';
import { Provider } from 'react-redux';
import { store } from '@/store';
import type { UserRecord } from '@/store/records';
import { useFindablePeople } from './hooks';

const people: UserRecord[] = [{ id: 'me' }, { id: 'open' }, { id: 'secret' }];

it.each([
  ['client', ['me', 'open']],
  ['regular', ['me', 'open', 'secret']],
])('a user with the role %s finds %j', (role, expected) => {
  const projects = [
    { id: 'p1', owner: 'open', members: [] },
    { id: 'p2', owner: 'secret', members: ['me', 'open'], hide_users_from_guests: true },
  ];
  store.dispatch({ type: 'RESET_STORE' });
  store.dispatch({ type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user: { id: 'me', role } } });
  store.dispatch({ type: 'PROJECTS_FETCH_SUCCEEDED', payload: { projects } });
  const { result } = renderHook(() => useFindablePeople(people), {
    wrapper: ({ children }) => <Provider store={store}>{children}</Provider>,
  });
  expect(result.current.map(({ id }) => id)).toEqual(expected);
});
