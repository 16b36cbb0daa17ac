import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { AjaxService } from '@/core/request';
import { openAs } from '@/frame/test_app';
import { chatEdit } from '@/navigation/layouts';

const press = (element: HTMLElement) => act(async () => void fireEvent.click(element));

it('invites a typed address once, also when the chat takes a second try', async () => {
  const { world, team } = await openAs('m_mara_demo', chatEdit);
  await AjaxService({
    url: 'test/disturb',
    method: 'post',
    data: { method: 'POST', path: 'chats', status: 500 },
  });
  const before = team.chats.size;
  const search = await screen.findByPlaceholderText('Search by name…');
  fireEvent.change(search, { target: { value: 'nora@example.org' } });
  await press(await screen.findByText('Select'));
  await press(screen.getByText('Start Chat'));
  const getMails = () => world.mails.filter(({ to }) => to === 'nora@example.org');
  await waitFor(() => expect(getMails()).toHaveLength(1));
  await waitFor(() =>
    expect(screen.getByRole('button', { name: 'Start Chat' }).getAttribute('aria-busy')).not.toBe('true'),
  );
  expect(team.chats.size).toBe(before);

  await press(screen.getByText('Start Chat'));
  await waitFor(() => expect(team.chats.size).toBe(before + 1));
  const nora = [...team.members.values()].find(({ email }) => email === 'nora@example.org')!;
  expect([...team.chats.values()].at(-1)!.members.map(({ id }: { id: string }) => id)).toContain(nora.id);
  expect(getMails()).toHaveLength(1);
});

it('takes an address that still stands in the field for chosen, and for the member who has it', async () => {
  const { world, team } = await openAs('m_mara_demo', chatEdit);
  const search = await screen.findByPlaceholderText('Search by name…');
  const type = (value: string) => fireEvent.change(search, { target: { value } });
  for (const address of ['nora@example.org', 'guest@zidorizu.test']) {
    type(address);
    await press(await screen.findByText('Select'));
  }
  type('Nora@example.org ');
  await waitFor(() => expect(screen.queryByText('Select')).toBeNull());
  type('ANA@zidorizu.test');
  await screen.findByText('Ana Ferreira');
  await press(screen.getByText('Start Chat'));
  const getChat = () => [...team.chats.values()].at(-1)!.members.map(({ id }: { id: string }) => id);
  await waitFor(() => expect(getChat()).toContain('m_ana_demo'));
  expect(getChat()).toHaveLength(4);
  expect(getChat()).toContain('m_guest_demo');
  expect(world.mails.map(({ to }) => to)).toEqual(['nora@example.org']);
});

it('offers no address to somebody who may not invite', async () => {
  await openAs('m_ana_demo', chatEdit);
  const search = await screen.findByPlaceholderText('Search by name…');
  fireEvent.change(search, { target: { value: 'nora@example.org' } });
  await screen.findByText(/^Nobody goes by this name/);
});
