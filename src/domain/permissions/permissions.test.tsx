import { render, screen, waitFor } from '@testing-library/react';
import { Provider } from 'react-redux';
import { CanUser, hasSubteamAccess } from '@/domain/permissions/can_user';
import { RolesAndPermissionsProvider, useCurrentUserRoleName } from '@/domain/permissions/provider';
import { makeGetRoles } from '@/domain/permissions/roles';
import { createPermissionsService, type Permission } from '@/domain/permissions/service';
import { store } from '@/store';
import type { RoleRecord, UserRecord } from '@/store/records';

jest.mock('react-i18next', () => ({ useTranslation: () => ({ t: String }) }));

const records: RoleRecord[] = [
  { id: 'r4', name: 'client', default: true },
  { id: 'r5', name: 'Writer', permissions: ['editTask', 'flyToTheMoon'] },
  { id: 'r2', name: 'manager', default: true },
  { id: 'r6', name: 'owner' }, // a role of the team's own with the name of a built-in one
  { id: 'r7', name: 'Deleted', removed: true, permissions: ['editTeam'] },
  { id: 'r1', name: 'owner', default: true },
];
const me = (role: string, role_id?: string) => ({ id: 'me', role, role_id }) as UserRecord;
const makeService = (user: UserRecord | null = null) =>
  createPermissionsService(makeGetRoles()(records), user, (key) => `t(${key})`);

it.each<[string, UserRecord, Permission, string | string[] | undefined, boolean]>([
  ['a guest edits tasks', me('client'), 'editTask', 'other', true],
  ['a guest removes an own task', me('client'), 'removeTask', 'me', true],
  ["a guest removes another's task", me('client'), 'removeTask', ['other'], false],
  ['a member edits an own project', me('regular'), 'editProject', ['other', 'me'], true],
  ['a member edits any project', me('regular'), 'editProject', undefined, false],
  ["the owner hands on another's project", me('owner'), 'transferProject', 'other', false],
  ['the owner leaves the team', me('owner'), 'leaveTeam', undefined, false],
  ['a guest creates an own task list', me('client'), 'createTaskGroup', 'me', false],
  ['a custom role has its own permissions', me('custom', 'r5'), 'editTask', undefined, true],
  ['a custom role has the common ones', me('custom', 'r5'), 'canPlayTour', undefined, true],
  ['a custom role has no others', me('custom', 'r5'), 'viewAllTasks', undefined, false],
  ['a custom role named "owner" gives no power', me('custom', 'r6'), 'editTeam', undefined, false],
  ['a removed role gives nothing', me('custom', 'r7'), 'editTeam', undefined, false],
  ['a built-in role goes before a custom one', me('manager', 'r5'), 'editTeam', undefined, true],
])('%s', (_case, user, permission, owners, expected) => {
  expect(makeService(user).canUser(permission, owners)).toBe(expected);
  expect(makeService().canUser(permission, owners, user)).toBe(expected);
});

it('refuses and reports an unknown permission, and refuses somebody unknown', () => {
  const report = jest.spyOn(console, 'error').mockImplementation();
  const service = makeService(me('owner'));
  expect(service.canUser('toString' as Permission)).toBe(false);
  expect(report).toHaveBeenCalledWith('Permissions Service: illegal permission type: toString');
  expect(service.canUser('editTeam', undefined, null)).toBe(false);
  report.mockRestore();
});

it('names the roles, the strongest first', () => {
  const service = makeService();
  expect(service.getRoles().map(({ id, name }) => [id, name])).toEqual([
    ['owner', 'Owner'],
    ['manager', 'Admin'],
    ['client', 'Guest'],
    ['r6', 'owner'],
    ['r5', 'Writer'],
  ]);
  expect(service.getRolesListString(['manager', null, 'r5', 'lost'], true)).toBe(
    't(roles.Admins), Writer, lost',
  );
});

it('shows what the current user may do, and follows a change of the role', async () => {
  const signIn = (role: string) =>
    store.dispatch({ type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user: me(role) } });
  const RoleName = () => <i>{useCurrentUserRoleName()}</i>;
  store.dispatch({ type: 'ROLES_FETCH_SUCCEEDED', payload: { roles: records } });
  signIn('client');
  render(
    <Provider store={store}>
      <RolesAndPermissionsProvider>
        <RoleName />
        <CanUser type="editTeam">yes</CanUser>
        <CanUser type="editTeam" reverse>
          no
        </CanUser>
      </RolesAndPermissionsProvider>
    </Provider>,
  );
  expect(document.body.textContent).toBe('Guestno');
  signIn('manager');
  await waitFor(() => expect(document.body.textContent).toBe('Adminyes'));
});

it('without a service nothing is allowed', () => {
  render(<CanUser type="editTask">yes</CanUser>);
  expect(screen.queryByText('yes')).toBeNull();
});

it.each([
  ['client', 's1', true],
  ['client', 's2', false],
  ['client', 'absent', false],
  ['owner', 'absent', true],
])('opens portfolios for a %s: %s', (role, subteamId, expected) => {
  const subteams = [{ id: 's1', members: ['me'] }, { id: 's2' }];
  store.dispatch({ type: 'SUBTEAMS_FETCH_SUCCEEDED', payload: { subteams } });
  store.dispatch({ type: 'CURRENT_USER_FETCH_SUCCEEDED', payload: { user: me(role) } });
  expect(hasSubteamAccess(subteamId)).toBe(expected);
});
