import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { subscribeToAlerts } from '@/core/alerts';
import { openAs } from '@/frame/test_app';
import { docSingle, myWork } from '@/navigation/layouts';
import { store } from '@/store';

// jsdom has none. The editor's page is asked for with it.
const fetchPage = jest.fn();
beforeEach(() => {
  globalThis.fetch = fetchPage.mockReset().mockResolvedValue({ ok: true });
});

const findName = () => screen.findByLabelText<HTMLInputElement>('Name of the doc');

it('opens a doc by the token of its public link, and saves its name', async () => {
  let token = '';
  const { team } = await openAs(
    'm_mara_demo',
    () => docSingle({ docId: token }),
    (team) => (token = team.docs.get('d_handbook')!.public_token),
  );
  const name = await findName();
  await waitFor(() => expect(name.readOnly).toBe(false));
  fireEvent.focus(name);
  fireEvent.change(name, { target: { value: 'Our voice' } });
  fireEvent.blur(name);
  await waitFor(() => expect(team.docs.get('d_handbook')!.name).toBe('Our voice'));

  fireEvent.focus(name);
  fireEvent.change(name, { target: { value: '' } });
  fireEvent.blur(name);
  await waitFor(() => expect(team.docs.get('d_handbook')!.name).toBe('Untitled'));
  expect(name.value).toBe('');
});

it('shows a long name on several lines, but takes none apart', async () => {
  const { team } = await openAs('m_mara_demo', () => docSingle({ docId: 'd_handbook' }));
  const name = await findName();
  await waitFor(() => expect(name.readOnly).toBe(false));
  expect(name.tagName).toBe('TEXTAREA');
  await userEvent.clear(name);
  await userEvent.paste('Our voice\nin the shop');
  await userEvent.keyboard(' and online{Enter}');
  await waitFor(() => expect(document.activeElement).not.toBe(name));
  await waitFor(() => expect(team.docs.get('d_handbook')!.name).toBe('Our voice in the shop and online'));
});

it('reads what was told of the doc, also of comments in it', async () => {
  const news = { id: 'n_news', type: 'document', action: 'comment', is_read: false };
  const { team } = await openAs(
    'm_mara_demo',
    () => docSingle({ docId: 'd_handbook' }),
    (team) => {
      const association = { id: 'd_handbook', type: 'Message', name: 'How we sound', comment_id: 'c1' };
      team.notifications.set(news.id, { ...news, association, receiver: { id: 'm_mara_demo' } });
    },
  );
  await waitFor(() => expect(team.notifications.get(news.id)!.is_read).toBe(true));
});

it('says whether a doc is gone or only could not be loaded', async () => {
  await openAs('m_mara_demo', () => docSingle({ docId: 'd_nowhere' }));
  await screen.findByText(/^This doc is no longer available/);
  store.dispatch({ type: 'DOC_FETCH_FAILED', payload: { docId: 'd_nowhere' } });
  await screen.findByText('This doc could not be loaded.');
  await screen.findByRole('button', { name: 'Try again' });
});

it('closes with a word when somebody else has archived it, and without one after the user', async () => {
  const alerts: string[] = [];
  const stop = subscribeToAlerts(({ text }) => alerts.push(text));
  const open = async () => {
    await openAs('m_mara_demo', () => ({
      stack: { children: [myWork(), docSingle({ docId: 'd_handbook' })] },
    }));
    await findName();
  };
  const seeItClose = () => waitFor(() => expect(screen.queryByLabelText('Name of the doc')).toBeNull());

  await open();
  act(() => void store.dispatch({ type: 'DOC_ARCHIVE_SOCKET', payload: { docId: 'd_handbook' } }));
  await seeItClose();
  expect(alerts).toEqual(['This doc is archived.']);

  await open();
  fireEvent.click(await screen.findByRole('button', { name: 'Doc menu' }));
  fireEvent.click(await screen.findByRole('button', { name: 'Archive' }));
  await seeItClose();
  expect(alerts).toHaveLength(1);
  stop();
});

it.each([
  ['an error', () => fetchPage.mockResolvedValue({ ok: false })],
  ['nothing', () => fetchPage.mockRejectedValue(new TypeError('Failed to fetch'))],
])('can be tried again when its editor gets %s', async (_, breakPage) => {
  breakPage();
  await openAs('m_mara_demo', () => docSingle({ docId: 'd_handbook' }));
  await screen.findByText('This doc could not be loaded.');
  fetchPage.mockReset().mockResolvedValue({ ok: true });
  fireEvent.click(screen.getByRole('button', { name: 'Try again' }));
  await screen.findByTitle('Doc');
});
