import { fireEvent, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { post, restCall } from '@/api/requests/call';
import { openAs } from '@/frame/test_app';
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
