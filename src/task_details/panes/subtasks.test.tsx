import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { post, restCall } from '@/api/requests/call';
import { delay } from '@/core/utils';
import { breakConnection, openAs } from '@/frame/test_app';
import { taskSingle } from '@/navigation/layouts';

const delayNext = restCall((method: string, path: string, delay: number) =>
  post('test/disturb', { method, path, delay }),
);

it('opens a subtask by a tap that came before the service had named it', async () => {
  await openAs('m_mara_demo', () => taskSingle({ taskId: 't_photos_demo' }));
  fireEvent.click(await screen.findByRole('tab', { name: /^Subtasks/ }));
  await delayNext('POST', 'tasks', 300);
  await userEvent.type(await screen.findByPlaceholderText('Add a new subtask…'), 'Ask Priya{Enter}');
  const row = await screen.findByRole('button', { name: 'Ask Priya' });
  fireEvent.click(row);
  await screen.findByRole('heading', { name: 'Ask Priya' });
  expect(row.isConnected).toBe(true); // a tap may last while the name comes
});

it('adds a subtask once that comes back into its field, because only the answer was lost', async () => {
  const { world, team } = await openAs('m_mara_demo', () => taskSingle({ taskId: 't_photos_demo' }));
  fireEvent.click(await screen.findByRole('tab', { name: /^Subtasks/ }));
  const field = await screen.findByPlaceholderText<HTMLInputElement>('Add a new subtask…');
  world.send = () => {}; // what the service tells is late
  breakConnection('POST /tasks', true);
  await userEvent.type(field, 'Ask Priya{Enter}');
  await waitFor(() => expect(field.value).toBe('Ask Priya'));
  await userEvent.type(field, '{Enter}');
  await act(() => delay(300)); // a second one would arrive by then
  expect(field.value).toBe('');
  expect([...team.tasks.values()].filter(({ name }) => name === 'Ask Priya')).toHaveLength(1);
});
