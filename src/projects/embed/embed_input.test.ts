import { parseValue } from './embed_input';

it.each([
  // The services' own links
  ['https://miro.com/app/board/uXj/?moveToWidget=3', 'https://miro.com/app/live-embed/uXj/?moveToWidget=3'],
  [
    'https://drive.google.com/drive/u/0/folders/1a_B?usp=sharing',
    'https://drive.google.com/embeddedfolderview?id=1a_B#grid',
  ],
  [
    'https://www.figma.com/file/a%20b',
    'https://www.figma.com/embed?embed_host=share&url=https://www.figma.com/file/a b',
  ],
  ['https://app.box.com/folder/12?s=abc&x=1', 'https://app.box.com/embed/s/abc&x=1'],
  ['https://app.box.com/file/12?s=abc', 'https://app.box.com/embed/s/abc'],
  [
    'https://airtable.com/shr1?a=b',
    'https://airtable.com/embed/shr1?a=b?backgroundColor=green&viewControls=on',
  ],
  ['https://www.twitch.tv/roasters', 'https://player.twitch.tv/?channel=roasters&parent=$HOSTNAME$'],
  ['https://www.dropbox.com/s/a/b.pdf?dl=0', 'https://www.dropbox.com/s/a/b.pdf?raw=1'],
  // Videos and sounds
  ['https://www.youtube.com/watch?list=x&v=dQw4w9WgXcQ&t=3', 'https://www.youtube.com/embed/dQw4w9WgXcQ'],
  ['youtu.be/dQw4w9WgXcQ', 'https://www.youtube.com/embed/dQw4w9WgXcQ'],
  ['https://vimeo.com/channels/staffpicks/134668506', 'https://player.vimeo.com/video/134668506'],
  ['https://dai.ly/x7znrd0', 'https://www.dailymotion.com/embed/video/x7znrd0'],
  ['https://open.spotify.com/episode/4Bje2x?si=b', 'https://open.spotify.com/embed/episode/4Bje2x'],
  ['https://www.loom.com/share/e883f7', 'https://www.loom.com/embed/e883f7'],
  ['https://support.wistia.com/medias/26sk4lmiix', 'https://fast.wistia.net/embed/iframe/26sk4lmiix'],
  ['https://edpuzzle.com/media/606b41', 'https://edpuzzle.com/embed/media/606b41'],
  // The code of a frame
  ['<iframe width="5" src="https://youtu.be/abc" data-src=""></iframe>', 'https://www.youtube.com/embed/abc'],
  ["<iframe src='https://example.org/?a=1&amp;b=2'>", 'https://example.org/?a=1&b=2'],
])('embeds %s', (typed, address) => expect(parseValue(typed)).toBe(address));

it.each([
  'example.org/page',
  ' https://miro.com/app/board/x',
  'https://miroxcom/app/board/x',
  'https://app.box.com/folder/12?x=1&s=abc',
  'https://www.dropbox.com/s/a/b.pdf',
  'https://www.figma.com/file/half%2', // still being typed
  '<iframe\nsrc="https://example.org">',
  'https://www.youtube.com/',
  '',
])('passes on %j as typed', (typed) => expect(parseValue(typed)).toBe(typed));
