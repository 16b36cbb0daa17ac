import { fireEvent, screen, waitFor } from '@testing-library/react';
import { openAs } from '@/frame/test_app';
import { genericModal } from '@/navigation/layouts';
import { store } from '@/store';
import { FilesHeaderButton } from './files_header_button';

URL.createObjectURL = () => 'blob:1';

const choose = async (...files: File[]) => {
  fireEvent.click(await screen.findByRole('button', { name: 'Add files or a folder' }));
  fireEvent.click(await screen.findByText('Other files'));
  const input = document.querySelector('input[type=file]')!;
  Object.defineProperty(input, 'files', { value: files });
  fireEvent.change(input);
};

it('uploads a photo and a file of unknown kind together into the open folder', async () => {
  const button = <FilesHeaderButton projectId="p_website" folderId="folder_1" folderStack={['folder_1']} />;
  const { team } = await openAs('m_mara_demo', () => genericModal({ children: button }));
  const before = team.files.size;
  await choose(new File(['12'], 'a.png', { type: 'image/png' }), new File(['123'], 'notes.xyz'));
  await waitFor(() => expect(team.files.size).toBe(before + 2));
  expect([...team.files.values()].slice(-2)).toMatchObject([
    { name: 'a.png', size: 2, folder: 'folder_1', folder_stack: ['folder_1'], project: 'p_website' },
    { name: 'notes.xyz', size: 3 },
  ]);
  await waitFor(() => expect(store.getState().files.processing).toEqual([]));
});
