import { mergeTexts } from './merge_texts';

const text = (...lines: string[]) => lines.join('\n');
const base = text('beans', 'milk', 'cups');

it.each<[string, string, string, string]>([
  ['only mine', base, text('beans', 'oat milk', 'cups'), text('beans', 'oat milk', 'cups')],
  ['only theirs', text('beans', 'milk'), base, text('beans', 'milk')],
  [
    'different lines',
    text('dark beans', 'milk', 'cups'),
    text('beans', 'milk', 'cups', 'lids'),
    text('dark beans', 'milk', 'cups', 'lids'),
  ],
  [
    'a line added before one that they took away',
    text('beans', 'cups'),
    text('beans', 'sugar', 'milk', 'cups'),
    text('beans', 'sugar', 'cups'),
  ],
  ['both added at the end', text(base, 'lids'), text(base, 'spoons'), text(base, 'lids', 'spoons')],
  [
    'the same line',
    text('beans', 'oat milk', 'cups'),
    text('beans', 'soy milk', 'paper cups'),
    text('beans', 'oat milk', 'cups', 'soy milk', 'paper cups'),
  ],
  ['the same change', text('beans'), text('beans'), text('beans')],
])('%s', (_case, theirs, mine, merged) => expect(mergeTexts(base, theirs, mine)).toBe(merged));

it('keeps what somebody has written into an empty text meanwhile', () => {
  expect(mergeTexts('', 'theirs', 'mine')).toBe('theirs\nmine');
});
