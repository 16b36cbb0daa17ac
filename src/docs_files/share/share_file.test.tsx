import { fireEvent, screen, waitFor } from '@testing-library/react';
import { openAs } from '@/frame/test_app';
import { shareFile } from '@/navigation/layouts';
import { store } from '@/store';

const open = async (onSuccess: () => void) => openAs('m_mara_demo', () => shareFile({ onSuccess }));
const press = async (name: string | RegExp) => fireEvent.click(await screen.findByRole('button', { name }));
const search = (text: string) =>
  fireEvent.change(screen.getByPlaceholderText('Search...'), { target: { value: text } });

it('makes one chat with a member who has none yet, however often they are tapped', async () => {
  const onSuccess = jest.fn();
  const { team } = await open(onSuccess);
  const before = team.chats.size;
  await screen.findByPlaceholderText('Search...');
  search('priya');
  const row = await screen.findByRole('button', { name: /Priya Nair/ });
  fireEvent.click(row);
  fireEvent.click(row);
  await waitFor(() => expect(onSuccess).toHaveBeenCalled());
  expect(onSuccess.mock.calls).toEqual([[{ association: 'discussion', associationId: expect.any(String) }]]);
  expect(team.chats.size).toBeLessThanOrEqual(before + 1);
  expect(team.chats.has(onSuccess.mock.calls[0][0].associationId)).toBe(true);
});

it('finds a task by its number, and keeps the place while the other tab is open', async () => {
  const onSuccess = jest.fn();
  const { team } = await open(onSuccess);
  fireEvent.click(await screen.findByRole('tab', { name: 'Into a project' }));
  await press(/Website relaunch/);
  await press('Project Tasks');
  await screen.findByText('Choose photos for the home page');
  const task = team.tasks.get('t_photos_demo')!;
  search(task.nice_id);
  fireEvent.click(screen.getByRole('tab', { name: 'Direct message' }));
  fireEvent.click(screen.getByRole('tab', { name: 'Into a project' }));
  await press(new RegExp(`^${task.nice_id}.*Choose photos`));
  await waitFor(() =>
    expect(onSuccess).toHaveBeenCalledWith({ association: 'task', associationId: 't_photos_demo' }),
  );
});

it.each([
  ['Project Files', { association: 'project', associationId: 'p_website' }],
  ['Project Discussion', { association: 'discussion' }],
])('shares into a project: %s', async (row, association) => {
  const onSuccess = jest.fn();
  await open(onSuccess);
  fireEvent.click(await screen.findByRole('tab', { name: 'Into a project' }));
  await screen.findByText('Website relaunch');
  search('WEBS');
  await waitFor(() => expect(screen.queryByText('Wholesale')).toBeNull());
  await press(/Website relaunch/);
  await press(new RegExp(row));
  const { items } = store.getState().projects;
  const chat = { associationId: items.find(({ id }) => id === 'p_website')!.general_discussion };
  await waitFor(() => expect(onSuccess).toHaveBeenCalledWith({ ...chat, ...association }));
});
