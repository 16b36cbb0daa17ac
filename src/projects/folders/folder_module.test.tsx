import { act, fireEvent, screen } from '@testing-library/react';
import { post, restCall } from '@/api/requests/call';
import { createFolder } from '@/domain/folders/actions';
import { openAs } from '@/frame/test_app';
import { projectTabs } from '@/navigation/layouts';
import { kinds } from '../../../service/kinds';
import { remove } from '../../../service/resource';

const press = async (name: RegExp) => fireEvent.click(await screen.findByRole('button', { name }));

it('leads out of a folder that a colleague removes', async () => {
  const { world, team } = await openAs('m_mara_demo', () => projectTabs({ projectId: 'p_website' }));
  fireEvent.click(await screen.findByRole('tab', { name: /^Files/ }));
  await press(/^Photos/);
  await press(/^Shoot in October/);
  await screen.findByRole('link', { name: 'Shoot in October' });

  const jonas = { world, team, me: team.members.get('m_jonas_demo') } as Parameters<typeof remove>[0];
  remove(
    jonas,
    kinds.folders,
    [...team.folders.values()].find(({ name }) => name === 'Photos')!,
  );
  await screen.findByRole('button', { name: /^Tasting notes/ });
  expect(screen.queryByRole('link', { name: 'Shoot in October' })).toBeNull();
});

it('opens a folder that the service has not named yet', async () => {
  const { team } = await openAs('m_mara_demo', () => projectTabs({ projectId: 'p_website' }));
  fireEvent.click(await screen.findByRole('tab', { name: /^Files/ }));
  await screen.findByRole('button', { name: /^Photos/ });
  const parent_folder = team.projects.get('p_website')!.file_root_folder;
  await restCall(() => post('test/disturb', { method: 'POST', path: 'folders', delay: 300 }))();
  act(() => void createFolder({ project_id: 'p_website', parent_folder, type: 'file', name: 'Posters' }));
  await press(/^Posters/);
  await screen.findByRole('link', { name: 'Posters' });
  await screen.findByText('Upload a new file…');
});
