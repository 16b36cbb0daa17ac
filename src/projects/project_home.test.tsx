import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { post, restCall } from '@/api/requests/call';
import { openAs } from '@/frame/test_app';
import { host } from '@/navigation';
import { embedEdit, projectHome, projectModulesConfig, projectTabs, userCard } from '@/navigation/layouts';
import { showOverlay } from '@/navigation/openers';
import { MAIN_STACK } from '@/navigation/screens';
import { store } from '@/store';

const home = () => projectHome({ projectId: 'p_website' });
const press = async (name: string | RegExp) => fireEvent.click(await screen.findByRole('button', { name }));

it('shows a guest neither actions nor people who are hidden from guests', async () => {
  await openAs('m_guest_demo', home, ({ projects }) => {
    projects.get('p_website')!.hide_users_from_guests = true;
  });
  await screen.findByText('Project Outline');
  expect(screen.queryByText('Ana Ferreira')).toBeNull();
  expect(screen.queryByRole('button', { name: 'Manage Members' })).toBeNull();
});

it('asks before it deletes a project', async () => {
  const { team } = await openAs('m_mara_demo', home);
  await screen.findByText('Priya Nair');
  await press('Delete Project');
  await screen.findByRole('button', { name: 'Do you really want to delete the project?' });
  expect(team.projects.has('p_website')).toBe(true);
});

it('stores an emptied outline as an empty one', async () => {
  const { team } = await openAs('m_mara_demo', home);
  await press('Edit Project Outline');
  const field = await screen.findByDisplayValue(/^A shop/);
  fireEvent.change(field, { target: { value: '' } });
  fireEvent.blur(field);
  await waitFor(() => expect(team.projects.get('p_website')!.description).toBe(''));
});

it('leaves one module on, however quickly all are switched off', async () => {
  const layout = projectModulesConfig({ projectId: 'p_website' }).stack.children[0]!;
  const { team } = await openAs('m_mara_demo', () => layout);
  const switches = await screen.findAllByRole('switch');
  switches.slice(0, 4).forEach((one) => fireEvent.click(one));
  // The news of the first switch comes when the others have been pressed already.
  act(() => {
    const project = { disabled_modules: ['milestones'] };
    store.dispatch({ type: 'PROJECT_UPDATE_SOCKET', payload: { projectId: 'p_website', project } });
  });
  fireEvent.click(switches[4]!);
  await waitFor(() => expect(team.projects.get('p_website')!.disabled_modules).toHaveLength(4));
  expect(switches.map((one) => one.getAttribute('aria-checked'))).toEqual([
    ...Array<string>(4).fill('false'),
    'true',
  ]);
});

it('stars a place once', async () => {
  const { team } = await openAs('m_mara_demo', () => projectTabs({ projectId: 'p_wholesale' }));
  const star = await screen.findByRole('button', { name: 'Add to favorites' });
  const before = team.favorites.size;
  act(() => [1, 2].forEach(() => star.click()));
  await screen.findByRole('button', { name: 'Remove from favorites' });
  await waitFor(() => expect(team.favorites.size).toBe(before + 1));
});

it('stars a place while the star of another is being saved', async () => {
  const { team } = await openAs('m_mara_demo', () => projectTabs({ projectId: 'p_wholesale' }));
  const before = team.favorites.size;
  await restCall(() => post('test/disturb', { method: 'POST', path: 'favorites', delay: 300 }))();
  await press('Add to favorites');
  await screen.findByRole('button', { name: 'Remove from favorites' });
  fireEvent.click(screen.getByRole('tab', { name: /^Files/ }));
  await press('Add to favorites');
  await waitFor(() => expect(team.favorites.size).toBe(before + 2));
});

it('opens a new outside page once the project has its tab', async () => {
  await openAs('m_mara_demo', () => projectTabs({ projectId: 'p_wholesale' }));
  const children = [projectTabs({ projectId: 'p_wholesale' })];
  await act(() => host.setRoot({ root: { stack: { id: MAIN_STACK, children } } }));
  await act(() => showOverlay(embedEdit({ projectId: 'p_wholesale' })));
  const type = async (placeholder: string, value: string) =>
    fireEvent.change(await screen.findByPlaceholderText(placeholder), { target: { value } });
  await type('Give it a name...', 'Price map');
  await type('Set URL', 'example.org/prices');
  await press('Add Custom View');
  await waitFor(() => expect(document.querySelector('iframe')?.src).toBe('https://example.org/prices'));
});

it.each([
  ['m_mara_demo', 'm_lea_demo', ['Lea Brandt', 'BOOKKEEPER', 'lea@zidorizu.test'], '@nobody'],
  ['m_guest_demo', 'm_ana_demo', ['Ana Ferreira', 'TEAM MEMBER'], 'ana@zidorizu.test'],
  ['m_mara_demo', 'm_guest_demo', ['Priya Nair', 'GUEST'], 'guest@zidorizu.test'],
])('shows %s the card of %s', async (viewer, userId, texts, hidden) => {
  await openAs(viewer, () => userCard({ userId }));
  for (const text of texts) await screen.findByText(text);
  expect(screen.queryByText(hidden)).toBeNull();
});
