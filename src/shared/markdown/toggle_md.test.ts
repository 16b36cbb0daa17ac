import { type Symbols, toggleMd } from './toggle_md';

const BOLD = { symbolBefore: '**', symbolAfter: '**' };
const LIST = { symbolBefore: '- ', fullLine: true };
const NUMBERS = { symbolBefore: '1. ', fullLine: true, increment: true };
const CODE = { symbolBefore: '```', symbolAfter: '```', wrapBlock: true };

/** "|" stands at both ends of what is selected. */
function toggle(marked: string, symbols: Symbols): string {
  const [head = '', selected = '', tail = ''] = marked.split('|');
  const end = head.length + selected.length;
  const next = toggleMd({ text: head + selected + tail, start: head.length, end }, symbols);
  const { text } = next;
  return `${text.slice(0, next.start)}|${text.slice(next.start, next.end)}|${text.slice(next.end)}`;
}

it.each<[string, Symbols, string, string]>([
  ['a| word |b', BOLD, 'a |**word**| b', 'a |word| b'],
  ['a ||', BOLD, 'a **||**', 'a ||'],
  ['|one\n\n  two|', BOLD, '|**one**\n\n  **two**|', '|one\n\n  two|'],
  ['on|e\n  tw|o\nthree', LIST, '|- one\n  - two|\nthree', '|one\n  two|\nthree'],
  ['one\n||', LIST, 'one\n- ||', 'one\n||'],
  ['|one\n7. two\nthree|', NUMBERS, '|1. one\n7. two\n3. three|', '|one\ntwo\nthree|'],
  ['a |one\ntwo| b', CODE, 'a \n|```\none\ntwo\n```|\n b', 'a \n|one\ntwo|\n b'],
])('puts symbols around %j, and takes them away again', (marked, symbols, on, off) => {
  expect(toggle(marked, symbols)).toBe(on);
  expect(toggle(on, symbols)).toBe(off);
});

it('takes away the symbols that stand around what is selected', () => {
  expect(toggle('a **|word|** b', BOLD)).toBe('a |word| b');
  expect(toggle('**|one**\n**two|**', BOLD)).toBe('|one\ntwo|');
});
