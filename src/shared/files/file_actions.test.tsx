import { fireEvent, screen, waitFor } from '@testing-library/react';
import { useRef } from 'react';
import { subscribeToAlerts } from '@/core/alerts';
import { openAs } from '@/frame/test_app';
import { genericModal } from '@/navigation/layouts';
import type { Team } from '../../../service/world';
import type { MenuController } from '@/ui/menu';
import { FileActions } from './file_actions';

function List({ id }: { id: string }) {
  const menu = useRef<MenuController>(null);
  return (
    <>
      <button onClick={() => menu.current?.show()}>More</button>
      <FileActions id={id} provideController={menu} />
    </>
  );
}

const findFile = (team: Team, name: string) => [...team.files.values()].find((file) => file.name === name)!;

async function openMenuAs(member: string, name: string, change?: (file: any) => void) {
  let id = '';
  const opened = await openAs(
    member,
    () => genericModal({ children: <List id={id} /> }),
    (team) => {
      const file = findFile(team, name);
      change?.(file);
      id = file.id;
    },
  );
  fireEvent.click(await screen.findByText('More'));
  return { ...opened, id };
}

it('offers a guest the tags and the deletion of their own files only', async () => {
  await openMenuAs('m_guest_demo', 'Cup on the counter.svg');
  await screen.findByText('Delete File');
  await openMenuAs('m_guest_demo', 'Home page, third draft.svg');
  await screen.findByText('Copy URL');
  expect(screen.queryByText('Delete File')).toBeNull();
  expect(screen.queryByText('Manage Tags')).toBeNull();
});

it('deletes the file', async () => {
  const { team, id } = await openMenuAs('m_mara_demo', 'Tasting notes.txt');
  fireEvent.click(await screen.findByText('Delete File'));
  await waitFor(() => expect(team.files.has(id)).toBe(false));
});

it('opens no empty menu for a file that is still being processed', async () => {
  const alerts: string[] = [];
  const stop = subscribeToAlerts(({ text }) => alerts.push(text));
  await openMenuAs('m_mara_demo', 'Tasting notes.txt', (file) => Object.assign(file, { url: null }));
  await waitFor(() => expect(alerts).toEqual([expect.stringContaining("isn't ready yet")]));
  stop();
  expect(screen.queryByText('Cancel')).toBeNull();
});
