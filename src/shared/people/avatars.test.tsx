import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { render, screen } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { legacy_createStore } from 'redux';
import { rootReducer } from '@/store/root_reducer';
import { ChatAvatars, UserFaces } from './avatars';
import { UserName } from './user_name';

const ids = Array.from({ length: 12 }, (_, index) => `u${index}`);

function draw(faces: ReactNode) {
  const state = rootReducer(undefined, { type: 'START' });
  const team = { id: 't1', is_current: true, owner: 'u0', members: ['still to come'] };
  const items = [...ids.map((id) => ({ id, name: id, initials: id })), { id: 'gone', removed: true }];
  const store = legacy_createStore(rootReducer, {
    ...state,
    users: { ...state.users, items, currentUserId: 'u0' },
    teams: { ...state.teams, items: [team] },
  } as any);
  const client = new QueryClient({ defaultOptions: { queries: { enabled: false } } });
  const { container } = render(
    <QueryClientProvider client={client}>
      <Provider store={store}>{faces}</Provider>
    </QueryClientProvider>,
  );
  return container;
}
const getNames = () => screen.queryAllByRole('img').map((face) => face.getAttribute('aria-label'));

it.each([
  ['all who fit', 8, 8, [...ids.slice(0, 8)]],
  ['one place less, and how many are left', 10, 8, [...ids.slice(0, 7), '3 more']],
  ['only how many there are', 2, 1, ['2 more']],
])('shows %s', (_case, count, maxUsersCount, expected) => {
  draw(<UserFaces users={ids.slice(0, count).map((id) => ({ id }))} maxUsersCount={maxUsersCount} />);
  expect(getNames()).toEqual(expected);
});

it('shows the others of a chat, and oneself in a chat with nobody else', () => {
  draw(<ChatAvatars users={['u0', 'u1', { id: 'u2' }]} />);
  expect(getNames()).toEqual(['u1', 'u2']);
  const alone = draw(<ChatAvatars users={['u0']} />);
  expect(alone.textContent).toBe('u0');
});

it('names somebody whose name has gone with them', () => {
  const drawn = draw(
    <>
      <UserFaces users={['gone', 'gone before the start', 'still to come']} />
      <UserName id="gone" />
    </>,
  );
  expect(getNames()).toEqual(['Removed User', 'Removed User']);
  expect(drawn.textContent).toBe('RURURemoved User');
});
