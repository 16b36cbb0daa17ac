import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { post, restCall } from '@/api/requests/call';
import { openAs } from '@/frame/test_app';
import { host } from '@/navigation';
import { profileSettings } from '@/navigation/layouts';
import { showModal } from '@/navigation/openers';
import { store } from '@/store';
import { SidebarChats } from './chats_page';

const slowDown = restCall((path: string, ms: number) =>
  post('test/disturb', { method: 'POST', path, delay: ms }),
);

it('opens no new chat over what the user has gone on to', async () => {
  host.register('Chats', () => SidebarChats);
  const { team } = await openAs(
    'm_mara_demo',
    () => ({ component: { name: 'Chats' } }),
    () => slowDown('chats', 300),
  );
  const count = team.chats.size;
  fireEvent.click(await screen.findByText('Priya Nair'));
  act(() => showModal(profileSettings({})));
  await waitFor(() => expect(team.chats.size).toBe(count + 1));
  const made = [...team.chats.keys()].at(-1);
  await waitFor(() => expect(store.getState().discussions.items.some(({ id }) => id === made)).toBe(true));
  expect(screen.getByRole('heading').textContent).toBe('Profile Settings');
});
