import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { subscribeToAlerts } from '@/core/alerts';
import { AjaxService } from '@/core/request';
import { setDashboardSubteam, setHasTeamAccess } from '@/domain/app/actions';
import { fetchProjects } from '@/domain/projects/actions';
import { fetchSubteams } from '@/domain/subteams/actions';
import { fetchTeams } from '@/domain/teams/actions';
import { screenLayouts } from '@/frame/screen_layouts';
import { openAs } from '@/frame/test_app';
import { notifications, overview, personalTodos } from '@/navigation/layouts';
import { store } from '@/store';
import { DASHBOARD, NOTIFICATION_SETTINGS, PROFILE_SETTINGS, TEAM_SETTINGS } from '@/navigation/screens';

const open = (id: typeof DASHBOARD | typeof NOTIFICATION_SETTINGS | typeof TEAM_SETTINGS) =>
  openAs('m_mara_demo', () => screenLayouts[id]({}));

const refuseNext = (method: string, path: string) =>
  AjaxService({ method: 'post', url: 'test/disturb', data: { method, path, status: 500 } });

/** Where each text stands on the screen. */
const find = (...texts: string[]) => texts.map((text) => document.body.textContent!.indexOf(text));
const expectInOrder = (...texts: string[]) =>
  expect(find(...texts)).toEqual([...find(...texts)].sort((a, b) => a - b));

const alerts: string[] = [];
subscribeToAlerts(({ text }) => alerts.push(text));
beforeEach(() => alerts.splice(0));

it('shows each roadmap under its portfolio, and first those without one', async () => {
  await openAs('m_mara_demo', overview, (team) => {
    team.projects.get('p_wholesale')!.subteam = null;
  });
  await act(() => fetchSubteams());
  await screen.findByText('Shop and brand');
  expectInOrder('Wholesale', 'Growing up', 'New roastery', 'Shop and brand', 'Autumn menu', 'Website');
  await screen.findByText('4 milestones');
  expect(screen.queryByText('Everyday work')).toBeNull(); // it has no roadmap

  fireEvent.click(screen.getByText('Growing up'));
  expect(screen.queryByText('New roastery')).toBeNull();
});

it('does not show some projects as if they were all', async () => {
  await openAs('m_mara_demo', overview);
  await screen.findByText('Website relaunch');
  await refuseNext('GET', 'projects');
  await act(() => fetchProjects(false).catch(() => undefined));
  await screen.findByText('Some projects could not be loaded.');
  fireEvent.click(screen.getByRole('button', { name: 'Try again' }));
  await waitFor(() => expect(screen.queryByText('Some projects could not be loaded.')).toBeNull());
  expect(screen.getByText('Website relaunch')).toBeTruthy();
});

it('shows the projects with news first, and those of one portfolio', async () => {
  const { team } = await open(DASHBOARD);
  await act(() => fetchSubteams());
  act(() => setHasTeamAccess(true));
  await screen.findByText('Everyday work');
  await waitFor(() => expectInOrder('Website relaunch', 'Everyday work'));
  expect(screen.getAllByText('IN PROGRESS')).toHaveLength(3);

  const empty = { ...[...team.subteams.values()][0]!, id: 'empty', name: 'Empty' };
  team.subteams.set(empty.id, empty);
  await act(() => fetchSubteams());
  act(() => setDashboardSubteam('empty'));
  await screen.findByText('Welcome, Mara! 🎉');
});

it('ticks off a to-do once the service agrees', async () => {
  const { team } = await openAs('m_mara_demo', personalTodos);
  const [box] = await screen.findAllByRole('checkbox');
  await refuseNext('POST', 'tasks/{id}/complete');
  fireEvent.click(box!);
  await waitFor(() => expect(alerts).toHaveLength(1));
  expect(alerts).not.toContain('Task completed.');

  fireEvent.click((await screen.findAllByRole('checkbox')).at(-1)!);
  await waitFor(() => expect(alerts).toContain('Task completed.'));
  const done = [...team.tasks.values()].filter(
    ({ project, task, completed }) => !project && !task && completed,
  );
  expect(done).not.toHaveLength(0);
});

it('changes the name of a to-do in its row', async () => {
  const { team } = await openAs('m_mara_demo', personalTodos);
  const name = 'Read the book that Jonas lent me';
  const todo = [...team.tasks.values()].find((task) => task.name === name)!;
  fireEvent.keyDown(await screen.findByLabelText(name), { key: 'ContextMenu' });
  fireEvent.click(await screen.findByText('Edit Name'));
  const field = await screen.findByLabelText('Name');
  fireEvent.change(field, { target: { value: 'Return the book' } });
  fireEvent.blur(field);
  await waitFor(() => expect(todo.name).toBe('Return the book'));
});

it('shows no notification as still to come when the clock of the phone is behind', async () => {
  await openAs('m_mara_demo', notifications, (team) => {
    for (const one of team.notifications.values())
      one.created_at = new Date(Date.now() + 40_000).toISOString();
  });
  await screen.findAllByText(/^less than a minute ago/);
  expect(screen.queryByText(/in less than a minute/)).toBeNull();
});

it('names a role that the team has made', async () => {
  await openAs('m_lea_demo', () => screenLayouts[PROFILE_SETTINGS]({}));
  await screen.findByDisplayValue('Bookkeeper');
});

it('switches a notification as the service has it', async () => {
  const { team } = await open(NOTIFICATION_SETTINGS);
  const toggle = () => screen.getByRole('switch', { name: 'When a Task is marked complete' });
  await refuseNext('PUT', 'users/me/settings');
  fireEvent.click(toggle());
  await waitFor(() => expect(alerts).toHaveLength(1));
  expect(toggle().getAttribute('aria-checked')).toBe('false');

  await waitFor(() => expect(toggle().getAttribute('aria-disabled')).toBeNull());
  fireEvent.click(toggle());
  await waitFor(() => expect(toggle().getAttribute('aria-checked')).toBe('true'));
  const setting = { type: 'task', action: 'complete', transport: 'mobile' };
  expect(team.members.get('m_mara_demo')!.notificationSettings.mobile).toContainEqual(setting);
});

it.each([
  ['keeps the account that is needed elsewhere', false],
  ['can delete the account with its last workspace', true],
])('%s', async (_case, isLast) => {
  const { world } = await open(TEAM_SETTINGS);
  if (isLast) world.teams.delete('team_market');
  fireEvent.click(await screen.findByText('Delete workspace'));
  await screen.findByText('Yes, delete workspace');
  const question = 'Do you want to remove user account too?';
  // Nobody has asked yet which others there are.
  expect(screen.queryByText(question)).toBeNull();
  await act(() => fetchTeams());
  if (isLast) fireEvent.click(await screen.findByLabelText(question));
  else expect(screen.queryByText(question)).toBeNull();

  fireEvent.click(screen.getByText('Yes, delete workspace'));
  await waitFor(() => expect(world.teams.has('team_tidewater')).toBe(false));
  expect(world.accounts.has('a_mara_demo')).toBe(!isLast);
  await waitFor(() => expect(store.getState().auth.masterToken).toBeFalsy());
});
