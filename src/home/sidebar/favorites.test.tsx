import { act, cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { AjaxService } from '@/core/request';
import { Providers } from '@/frame/providers';
import { openAs } from '@/frame/test_app';
import { myWork } from '@/navigation/layouts';
import { host } from '@/navigation';
import type { Team } from '../../../service/world';
import { FavoritesNav } from './favorites';

const draw = () =>
  act(
    async () =>
      void render(
        <Providers>
          <FavoritesNav />
        </Providers>,
      ),
  );

/** What a row says, without the initials in its picture. */
function read(row: HTMLElement) {
  const copy = row.cloneNode(true) as HTMLElement;
  copy.querySelectorAll('[aria-hidden]').forEach((picture) => picture.remove());
  return copy.textContent;
}

async function show(prepare?: (team: Team) => unknown) {
  const service = await openAs('m_mara_demo', myWork, prepare);
  cleanup();
  await draw();
  await screen.findByText('How we sound');
  return service;
}

it('shows each kind under its name and in its folder, and nothing for what is gone', async () => {
  await show((team) => {
    team.notifications.clear();
    const tabs: { module_id: string; hidden_for: string[] }[] =
      team.projects.get('p_website')!.project_modules;
    tabs.find(({ module_id }) => module_id === 'files')!.hidden_for = ['owner'];
    for (const [resource_id, project_id] of [
      ['gone', 'gone'],
      ['tasks', 'gone'],
      ['files', 'p_website'],
    ] as const)
      team.favorites.set(resource_id, {
        ...[...team.favorites.values()][0]!,
        id: resource_id,
        type: resource_id === 'gone' ? 'doc' : 'module',
        project_id,
        resource_id,
      });
  });
  await waitFor(() =>
    expect(screen.getAllByRole('button').map(read)).toEqual([
      'FAVORITES',
      'Personal Tasks',
      'New roastery - Tasks',
      'Relaunch',
      'Website relaunch - Roadmap',
      'How we sound',
      'Shop figures',
      'Launch',
      'Photos',
      'The empty hall',
      'Personal Notes',
    ]),
  );
});

it('shows none of a project that is deleted meanwhile, and no heading above nothing', async () => {
  await show((team) => {
    for (const [id, { project_id }] of team.favorites) if (!project_id) team.favorites.delete(id);
    team.favorite_folders.clear();
  });
  await screen.findByText('Photos');
  for (const id of ['p_website', 'p_roastery'])
    await AjaxService({ method: 'delete', url: `projects/${id}` });
  await waitFor(() => expect(screen.queryAllByRole('button').map(read)).toEqual([]));
});

it('shows those of an archived project, which isn’t on the list of the team’s', async () => {
  await show((team) => void (team.projects.get('p_website')!.archived = true));
  await screen.findByText('Website relaunch - Roadmap');
});

it('counts in a folded folder what its favourites count, and stays folded', async () => {
  const { team } = await show((team) => {
    const favorite = [...team.favorites.values()].find(({ resource_id }) => resource_id === 'milestones')!;
    favorite.resource_id = 'tasks';
  });
  await screen.findByText('Website relaunch - Tasks');
  const unread = [...team.notifications.values()].filter(
    ({ type, is_read, project }) => type === 'task' && !is_read && project.id === 'p_website',
  ).length;
  expect(unread).toBeGreaterThan(0);
  const folder = screen.getByRole('button', { name: /^Relaunch/ });
  expect(read(folder)).toBe('Relaunch');
  fireEvent.click(folder);
  expect(read(folder)).toBe(`Relaunch${unread}`);
  expect(screen.queryByText('How we sound')).toBeNull();

  cleanup();
  await draw();
  await screen.findByText('Launch');
  expect(screen.queryByText('How we sound')).toBeNull();
});

it.each(['favorites', 'docs/{id}'])(
  'asks again for favourites that could not be loaded: %s',
  async (path) => {
    await openAs('m_mara_demo', myWork, () =>
      AjaxService({ method: 'post', url: 'test/disturb', data: { method: 'GET', path, status: 500 } }),
    );
    cleanup();
    await draw();
    fireEvent.click(await screen.findByRole('button', { name: 'Try again' }));
    await screen.findByText('How we sound');
    expect(screen.queryByText(/could not be loaded/)).toBeNull();
  },
);

it('opens what a favourite stands for', async () => {
  await show();
  const showModal = jest.spyOn(host, 'showModal').mockResolvedValue('modal');
  fireEvent.click(await screen.findByText('The empty hall'));
  await waitFor(() => expect(JSON.stringify(showModal.mock.calls)).toMatch(/"fileId":"\w+"/));
});
