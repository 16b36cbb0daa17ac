import { subscribeToAlerts } from '@/core/alerts';
import { picker } from '@/platform/picker';
import { permissions } from '@/platform/permissions';
import { processFile, selectDocuments, selectImage, toPickedFile, useCamera } from './picking';

const openGallery = jest.spyOn(picker, 'pickMedia');

it.each([
  [
    'a converted photo',
    { uri: 'file:///c/1.jpg', name: 'IMG_1.HEIC', type: 'image/jpeg' },
    'IMG_1.jpg',
    'image/jpg',
  ],
  [
    'one that is not',
    { uri: 'file:///c/1.heic', name: 'IMG_1.HEIC', type: 'image/heic' },
    'IMG_1.HEIC',
    'image/heic',
  ],
  [
    'a PNG that stays one',
    { uri: 'file:///c/1.png', name: 'a.png', type: 'image/png' },
    'a.png',
    'image/png',
  ],
  ['one without a name', { uri: '/data/a/photo.png', name: null }, 'photo.png', 'image/png'],
  [
    'a clip of an iPhone',
    { uri: 'file:///c/1.mov', name: 'a.mov', type: 'video/quicktime' },
    'a.mov',
    'video/quicktime',
  ],
  ['something unknown', { uri: 'file:///c/1.raw', name: 'a.raw' }, 'a.raw', 'application/octet-stream'],
])('names %s', async (_what, item, name, type) => {
  openGallery.mockResolvedValueOnce([item]);
  const [media] = await selectImage();
  expect(toPickedFile(media!)).toMatchObject({ name, type, uri: expect.stringMatching(/^file:/) });
});

it('says why nothing can be chosen, but not that nothing was chosen', async () => {
  const alerts: unknown[] = [];
  const stop = subscribeToAlerts(({ text }) => alerts.push(text));
  openGallery.mockResolvedValueOnce([]);
  await expect(selectImage()).rejects.toThrow('No file selected');
  expect(alerts).toEqual([]);
  jest.spyOn(permissions, 'askForCamera').mockResolvedValueOnce(false);
  await expect(useCamera()).rejects.toThrow('Permission rejected');
  expect(alerts).toEqual(['Permission Denied']);
  stop();
});

it('gives every document a media type, without which its content would not arrive', async () => {
  const documents = [{ name: 'a.pdf' }, { name: 'notes', type: '' }, { name: 'a.txt', type: 'text/x' }];
  jest
    .spyOn(picker, 'pickDocuments')
    .mockResolvedValueOnce(documents.map((one) => ({ uri: 'blob:1', ...one })));
  const types = (await selectDocuments()).map(({ type }) => type);
  expect(types).toEqual(['application/pdf', 'application/octet-stream', 'text/x']);
});

it('reads a file as a data address, under a name that any system takes', async () => {
  const file = { id: '1', path: 'blob:1', name: 'Résumé 2024 (1).pdf', type: '', file: new Blob(['ab']) };
  expect(await processFile(file)).toMatchObject({
    id: '1',
    name: 'R_sum__2024__1_.pdf',
    contentType: 'application/octet-stream',
    base64: 'data:image/png;base64,YWI=',
  });
  expect((await processFile(file, true)).id).toMatch(/^[\da-f-]{36}$/);
});
