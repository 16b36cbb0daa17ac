import { splitLinks } from './linkified_text';

it.each([
  ['see https://a.org/x, then go', ['see ', 'https://a.org/x|https://a.org/x', ', then go']],
  ['example.com', ['example.com|http://example.com']],
  ['ada@example.com, v1.2 and ftp://a.org', ['ada@example.com, v1.2 and ftp://a.org']],
  ['', []],
])('%s', (text, expected) => {
  expect(splitLinks(text).map((piece) => (piece.url ? `${piece.text}|${piece.url}` : piece.text))).toEqual(
    expected,
  );
});
