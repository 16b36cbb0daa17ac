import { fireEvent, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { legacy_createStore } from 'redux';
import { RolesAndPermissionsProvider } from '@/domain/permissions/provider';
import { rootReducer } from '@/store/root_reducer';
import { HideFrom } from './hide_from';

jest.mock('react-i18next', () => ({ useTranslation: () => ({ t: String }) }));

const names = ['client', 'owner', 'regular', 'manager'];
const roles = [
  ...names.map((name) => ({ id: `r-${name}`, name, default: true })),
  { id: 'r5', name: 'Writer' },
];

function draw(role: string | undefined, hidden?: string[]) {
  const start = rootReducer(undefined, { type: 'START' });
  const store = legacy_createStore(rootReducer, {
    ...start,
    users: { ...start.users, items: [{ id: 'me', role }], currentUserId: 'me' },
    roles: { ...start.roles, items: roles },
  } as any);
  const choices: unknown[] = [];
  render(
    <Provider store={store}>
      <RolesAndPermissionsProvider>
        <HideFrom hidden={hidden} onSubmit={(choice) => choices.push(choice.hidden)} />
      </RolesAndPermissionsProvider>
    </Provider>,
  );
  return choices;
}
const getRows = () =>
  screen
    .getAllByRole('button')
    .map((row) => row.textContent)
    .slice(0, -1);
const press = (text: string) => fireEvent.click(screen.getByText(text));

it.each([
  ['owner', ['Hide from all', 'AdminsHide', 'Team MembersHide', 'GuestsHide']],
  ['manager', ['Hide from all', 'Team MembersHide', 'GuestsHide']],
  ['regular', ['Hide from all', 'GuestsHide']],
  ['client', ['Show for all']],
  [undefined, ['Show for all']],
])('offers a user with the role %s those below it', (role, rows) => {
  draw(role);
  expect(getRows()).toEqual(rows);
});

it('hides from all and reveals again, and leaves the roles alone that it does not list', () => {
  const choices = draw('manager', ['r5', 'manager', 'client']);
  press('Hide from all');
  expect(getRows()).toEqual(['Show for all', 'Team MembersShow', 'GuestsShow']);
  press('Guests');
  press('Done');
  press('Hide from all');
  press('Show for all');
  press('Done');
  expect(choices).toEqual([
    ['r5', 'manager', 'regular'],
    ['r5', 'manager'],
  ]);
});
