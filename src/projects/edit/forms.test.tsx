import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { fetchProjects } from '@/domain/projects/actions';
import { fetchRoles } from '@/domain/roles/actions';
import { fetchTeam } from '@/domain/teams/actions';
import { fetchCurrentUser, fetchUsers } from '@/domain/users/actions';
import { openAs } from '@/frame/test_app';
import { inviteUsers, projectEdit, subteamEdit } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import { store } from '@/store';
import type { UserRecord } from '@/store/records';
import { kinds } from '../../../service/kinds';
import { edit } from '../../../service/resource';

const search = (text: string) =>
  fireEvent.change(screen.getByPlaceholderText(/^Search/), { target: { value: text } });
const choose = async (name: RegExp) => fireEvent.click(await screen.findByRole('checkbox', { name }));
const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));

async function type(address: string) {
  search(address);
  await choose(new RegExp(address, 'i'));
}

it('sends only what the user has changed in a project', async () => {
  const { world, team } = await openAs('m_mara_demo', () => projectEdit({ projectId: 'p_website' }));
  const website = team.projects.get('p_website')!;
  await choose(/^Ana/);
  const jonas = { world, team, me: team.members.get('m_jonas_demo') } as Parameters<typeof edit>[0];
  const members = [...website.members.filter((id: string) => id !== 'm_guest_demo'), 'm_lea_demo'];
  edit(jonas, kinds.projects, website, { members, name: 'New website' }, { owner: website.owner });
  await type('kim@zidorizu.test');
  await type('KIM@zidorizu.test'); // taken back
  await type('Kim@zidorizu.test');
  press('Update Project');

  await waitFor(() => expect(world.mails.map(({ to }) => to)).toEqual(['Kim@zidorizu.test']));
  await waitFor(() => expect(website.members).not.toContain('m_ana_demo'));
  const kim = [...team.members.values()].find(({ email }) => /kim/i.test(email))!;
  expect(website.members.sort()).toEqual([kim.id, 'm_jonas_demo', 'm_lea_demo'].sort());
  expect(website.name).toBe('New website');
});

it('shows who is in a project also when the people of the team come late', async () => {
  await openAs('m_mara_demo', () => projectEdit({ projectId: 'p_autumn' }));
  await act(async () => {
    store.dispatch({ type: 'TEAM_CHANGE' });
    await Promise.all([fetchTeam(), fetchCurrentUser(), fetchRoles(), fetchProjects(false)]);
    showModal(projectEdit({ projectId: 'p_website' }));
  });
  await act(async () => void (await fetchUsers()));
  await screen.findByRole('checkbox', { name: /^Ana/, checked: true });
});

it('keeps the name of a project or portfolio whose field is left empty', async () => {
  const leaveEmpty = async (placeholder: string, value: string, button: string) => {
    fireEvent.change(screen.getByPlaceholderText(placeholder), { target: { value } });
    await choose(/^Ana/);
    press(button);
  };
  const { team } = await openAs('m_mara_demo', () => projectEdit({ projectId: 'p_website' }));
  const website = team.projects.get('p_website')!;
  await leaveEmpty('Add a project name...', '', 'Update Project');
  await waitFor(() => expect(website.members).not.toContain('m_ana_demo'));
  expect(website.name).toBe('Website relaunch');

  let portfolio = { id: '', name: '', members: [] as string[] };
  const open = () =>
    subteamEdit({ subteamId: portfolio.id, name: portfolio.name, selectedUsers: portfolio.members });
  await openAs('m_mara_demo', open, ({ subteams }) => {
    portfolio = [...subteams.values()][0] as typeof portfolio;
  });
  await leaveEmpty('Name your portfolio...', '  ', 'Update Portfolio');
  await waitFor(() => expect(portfolio.members).not.toContain('m_ana_demo'));
  expect(portfolio.name).toBe('Shop and brand');
});

it('invites somebody new into the team before they join a new portfolio', async () => {
  const { team } = await openAs('m_mara_demo', () => subteamEdit({}));
  fireEvent.change(screen.getByPlaceholderText('Name your portfolio...'), { target: { value: 'Abroad' } });
  await choose(/^Ana/);
  search('jo');
  await choose(/^Jonas/);
  search('');
  search('kim@zidorizu.test'); // not tapped
  press('Create Portfolio');
  await waitFor(() => {
    const portfolio = [...team.subteams.values()].find(({ name }) => name === 'Abroad');
    expect(portfolio?.members.map((id: string) => team.members.get(id)!.email.split('@')[0])).toEqual([
      'ana',
      'jonas',
      'kim',
    ]);
  });
});

it('takes an address that still stands in the field for chosen, with the role of the open tab', async () => {
  const { team } = await openAs('m_mara_demo', () => projectEdit({ projectId: 'p_website' }));
  fireEvent.click(await screen.findByRole('tab', { name: 'Guests' }));
  search('kim@zidorizu.test');
  press('Update Project');
  const findKim = () => [...team.members.values()].find(({ email }) => email === 'kim@zidorizu.test');
  await waitFor(() => expect(team.projects.get('p_website')!.members).toContain(findKim()?.id));
  expect(findKim()!.role).toBe('client');
});

it('hands back whom the user has chosen, also nobody', async () => {
  const onUserSelect = jest.fn();
  await openAs('m_mara_demo', () => {
    const users = store.getState().users.items.filter(({ role }) => role !== 'owner') as UserRecord[];
    const ana = users.filter(({ id }) => id === 'm_ana_demo');
    return inviteUsers({ users, selectedUsers: ana, emails: ['lou@zidorizu.test'], onUserSelect });
  });
  await choose(/^lou/);
  await choose(/^Ana/);
  press('Send Invites');
  expect(onUserSelect).toHaveBeenLastCalledWith([], [], expect.anything());

  search('jonas');
  await waitFor(() => expect(screen.queryByRole('checkbox', { name: /^Ana/ })).toBeNull());
  await choose(/^Jonas/);
  search('');
  await choose(/^lou/);
  search('kim@zidorizu.test'); // not tapped
  await screen.findByRole('checkbox', { name: /^kim/ });
  press('Send Invites');
  const [users, emails] = onUserSelect.mock.lastCall!;
  expect(users.map(({ id }: UserRecord) => id)).toEqual(['m_jonas_demo']);
  expect(emails).toEqual(['lou@zidorizu.test', 'kim@zidorizu.test']);
});
