import { act, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { store } from '@/store';
import type { UploadRow } from '@/store/slices/files';
import { FileUploadProgress, getUploadsTitle } from './upload_progress';

const row = (name: string, progress?: number): UploadRow => ({ name, progress });

it.each<[string, UploadRow[], UploadRow[]]>([
  ['Processing 2 files... ', [row('a.txt'), row('b.txt')], []],
  ['Uploading quarterly-repor... 42%', [], [row('quarterly-report.pdf', 0.42)]],
  ['Uploading 2 files... 75%', [], [row('a.txt', 1), row('b.txt', 0.5)]],
  ['Uploading 3 files... 50%', [row('c.txt')], [row('a.txt', 1), row('b.txt')]],
])('says "%s"', (title, processing, uploading) => {
  expect(getUploadsTitle(processing, uploading)).toBe(title);
});

it('tells of success once every file is up, and goes away by itself', async () => {
  jest.useFakeTimers();
  const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
  const send = (type: string, payload: object) => {
    store.dispatch({ type, payload });
    return pass(100); // the store tells its readers after a burst
  };
  render(
    <Provider store={store}>
      <FileUploadProgress />
    </Provider>,
  );
  await send('FILE_PROCESS_START', { file: { name: 'b.txt' } });
  await send('FILE_UPLOAD_START', { file: { name: 'a.txt' } });
  const success = 'Your file was successfully uploaded';
  await send('FILES_UPLOAD_PROGRESS', { files: [{ name: 'a.txt' }], progress: 1 });
  await send('FILE_PROCESS_END', { file: { name: 'b.txt' } });
  expect(screen.queryByText(success)).toBeNull();
  await send('FILES_UPLOAD_SUCCEEDED', { files: [{ id: 'a', name: 'a.txt' }] });
  screen.getByText(success);
  await pass(2500);
  screen.getByText(success);
  await pass(2000);
  expect(screen.queryByText(success)).toBeNull();
  jest.useRealTimers();
});
