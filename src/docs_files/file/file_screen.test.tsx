import { fireEvent, screen, waitFor } from '@testing-library/react';
import { openAs } from '@/frame/test_app';
import { fileSingle } from '@/navigation/layouts';
import { links } from '@/platform/links';
import { store } from '@/store';

const open = (fileId: string, tab?: string) => openAs('m_mara_demo', () => fileSingle({ fileId, tab }));

it('leads to what it can not show itself', async () => {
  const openLink = jest.spyOn(links, 'open').mockResolvedValue();
  let fileId = '';
  await openAs(
    'm_mara_demo',
    () => fileSingle({ fileId }),
    (team) =>
      (fileId = [...team.files.values()].find(({ name }) => name === 'Offer for the roaster.pdf')!.id),
  );
  fireEvent.click(await screen.findByText('Preview'));
  expect(openLink).toHaveBeenCalledWith(expect.stringMatching(/Offer%20for%20the%20roaster\.pdf$/));
});

it('opens the comments once the file is known, where a link leads to them', async () => {
  await open('f_cherries_demo', 'comments');
  await screen.findByText('Post a comment by typing below.');
});

it('shows how far a download is, but neither its start nor its end', async () => {
  await open('f_cherries_demo');
  const tell = (progress: number) =>
    store.dispatch({ type: 'SET_GLOBAL_PROGRESS', payload: { progress, title: 'Downloading file' } });
  await screen.findByLabelText('File menu');
  tell(0.5);
  await screen.findByRole('progressbar', { name: 'Downloading file' });
  tell(1);
  await waitFor(() => expect(screen.queryByRole('progressbar', { name: 'Downloading file' })).toBeNull());
});

it('says whether a file is gone or only could not be loaded', async () => {
  await open('f_nowhere');
  await screen.findByText(/^This file is no longer available/);
  expect(screen.queryByRole('button', { name: 'Try again' })).toBeNull();
  store.dispatch({ type: 'FILE_FETCH_FAILED', payload: { fileId: 'f_nowhere' } });
  await screen.findByText('This file could not be loaded.');
  await screen.findByRole('button', { name: 'Try again' });
});
