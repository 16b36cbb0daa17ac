import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { host } from '@/navigation/host';
import { BusyButton } from './busy_button';
import { Menu, type MenuController } from './menu';
import { renderInHost } from './test_host';

const menu: { current: MenuController | null } = { current: null };
const press = async (name: string) => userEvent.click(await screen.findByRole('button', { name }));
const waitUntilClosed = () => waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());

async function openMenu(entries: { id: string; text: string; destructive?: boolean }[]) {
  const chosen: unknown[] = [];
  await renderInHost(
    <>
      <BusyButton onPress={() => menu.current?.show()}>More</BusyButton>
      <Menu
        title="More"
        entries={entries.map((entry) => ({ ...entry, onPress: () => chosen.push(entry.id) }))}
        provideController={menu}
      />
    </>,
  );
  await press('More');
  return chosen;
}

it('runs the chosen entry and closes, and runs nothing on Cancel', async () => {
  const chosen = await openMenu([{ id: 'delete', text: 'Delete', destructive: true }]);
  await press('Delete');
  await waitUntilClosed();
  await press('More');
  await press('Cancel');
  await waitUntilClosed();
  expect(chosen).toEqual(['delete']);
});

it('takes no click of a touch that began before it was there', async () => {
  const chosen = await openMenu([{ id: 'delete', text: 'Delete' }]);
  fireEvent.click(await screen.findByRole('button', { name: 'Delete' }), { detail: 1 });
  expect(chosen).toEqual([]);
  await press('Delete');
  expect(chosen).toEqual(['delete']);
});

it('closes on Back without a choice, and leaves the screen beneath where it is', async () => {
  const chosen = await openMenu([{ id: 'edit', text: 'Edit' }]);
  await screen.findByRole('dialog');
  await act(async () => expect(host.goBack()).toBe(true));
  await waitUntilClosed();
  await screen.findByRole('button', { name: 'More' });
  expect(chosen).toEqual([]);
});

it('finds an entry of a long menu by its text', async () => {
  const tasks = Array.from({ length: 300 }, (_, index) => ({ id: `t${index}`, text: `Task ${index}` }));
  const chosen = await openMenu(tasks);
  expect(screen.queryByRole('button', { name: 'Task 299' })).toBeNull();
  await userEvent.type(await screen.findByPlaceholderText('Search...'), 'task 299');
  await press('Task 299');
  expect(chosen).toEqual(['t299']);
});
