import { convertBytesToHumanReadable, getFileExtension, getFileMediaType } from '@/domain/files/types';

it.each([
  ['photo.JPG', 'jpg'],
  ['https://files.test/a.b/photo.JPG?size=small#top', 'jpg'],
  ['dir\\notes', 'notes'],
  ['', ''],
])('finds the extension of "%s"', (name, extension) => expect(getFileExtension(name)).toBe(extension));

it.each([
  ['a.webp', 'image'],
  ['a.mp4', 'video'],
  ['a.mp3', undefined],
  ['mp4.', undefined],
])('shows %s as %s', (name, type) => expect(getFileMediaType(name)).toBe(type));

it.each([
  [0, '0 B'],
  [1023, '1023 B'],
  [1024, '1 kB'],
  [1536, '1.5 kB'],
  [1024 ** 2 - 1, '1024 kB'],
  [1024 ** 2, '1 MB'],
  [1024 ** 3, '1 GB'],
  [1024 ** 4, '1 TB'],
  [1024 ** 5, '1024 TB'],
])('writes %d bytes as %s', (bytes, text) => expect(convertBytesToHumanReadable(bytes)).toBe(text));
