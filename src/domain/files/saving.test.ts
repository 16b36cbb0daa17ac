import { subscribeToAlerts } from '@/core/alerts';
import { fileSaver } from '@/platform/file_saver';
import { store } from '@/store';
import { downloadOrOpenIn, encodeAddress, saveImage, toFileName } from './saving';

const download = jest.spyOn(fileSaver, 'download');
const share = jest.spyOn(fileSaver, 'share');
const remove = jest.spyOn(fileSaver, 'remove').mockResolvedValue();
const file = { uri: 'file:///a/b.png', name: 'b.png', type: 'image/png' };

let alerts: string[] = [];
subscribeToAlerts(({ text }) => alerts.push(text));
beforeEach(() => {
  alerts = [];
  remove.mockClear();
  delete fileSaver.saveToGallery;
});
const getProgress = () => store.getState().appProps.progress;

it.each([
  ['https://a.test/My%20photo.png?x=1&y=%2F', 'https://a.test/My%20photo.png?x=1&y=%2F'],
  ['https://a.test/My photo ü.png', 'https://a.test/My%20photo%20%C3%BC.png'],
  ['https://a.test/100%.png', 'https://a.test/100%25.png'],
])('asks for %s', (url, asked) => expect(encodeAddress(url)).toBe(asked));

it.each([
  ['../../secret/key', 'key'],
  ['C:\\up\\a b.txt', 'a b.txt'],
  ['a/..', 'file'],
  ['a/', 'file'],
])('saves "%s" as "%s"', (name, saved) => expect(toFileName(name)).toBe(saved));

it('tells how far a download is, by the known size where the server is silent', async () => {
  const told: unknown[] = [];
  download.mockImplementationOnce(async (_url, _name, tell) => {
    for (const given of [[50], [150, 200], [900]] as [number, number?][]) {
      tell(...given);
      told.push(getProgress());
    }
    return { status: 200, file };
  });
  share.mockResolvedValueOnce('shared');
  await downloadOrOpenIn({ url: 'https://a.test/b.png', name: 'b.png', size: 100 });
  expect(told).toEqual([0.5, 0.75, 1]);
  expect(getProgress()).toBe(1);
  expect(alerts).toEqual(['File shared.']);
  expect(remove).not.toHaveBeenCalled(); // the other app may read it only later
});

it.each([
  ['refused', () => Promise.resolve({ status: 404, file }), 'Error downloading the file'],
  ['broken off', () => Promise.reject(new Error('offline')), 'Error saving the file'],
])('says that a download was %s', async (_what, answer, text) => {
  download.mockImplementationOnce(answer);
  await downloadOrOpenIn({ url: 'https://a.test/b.png', name: 'b.png' });
  expect(alerts).toEqual([text]);
  expect(getProgress()).toBe(0);
});

it('says nothing of a share sheet that the user has closed', async () => {
  download.mockResolvedValueOnce({ status: 200, file });
  share.mockResolvedValueOnce(undefined);
  await downloadOrOpenIn({ url: 'https://a.test/b.png', name: 'b.png' });
  expect(alerts).toEqual([]);
});

it('puts a picture into the gallery and keeps no second copy', async () => {
  download.mockResolvedValue({ status: 200, file });
  fileSaver.saveToGallery = jest.fn().mockRejectedValueOnce(new Error('full'));
  await saveImage({ url: 'https://a.test/b.png', name: 'b.png' });
  await saveImage({ url: 'https://a.test/b.png', name: 'b.png' });
  expect(alerts).toEqual(['Error saving the image', 'Image saved to your gallery.']);
  expect(remove).toHaveBeenCalledTimes(2);
});
