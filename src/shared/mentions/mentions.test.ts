import { getParser } from '../markdown/parser';
import { deserialize, escapeCode, getInputAfterTrigger, getMentionBySymbol, mentionRegex } from '.';

const FENCE = '```';

// "M" stands for a mention; the number says how many of them don't stand in code.
const TEXTS: [string, number][] = [
  ['M', 1],
  ['**M** and [M](https://a.org) and # M', 3],
  ['# M', 1],
  ['> - M\n>   - M', 2],
  ['`M` M ``a ` M`` M', 2],
  ['an open ` and M', 1],
  ['\\`M`', 1],
  ['`a\nM` M', 1],
  ['> `a\n> M` M', 1],
  [`${FENCE}\nM\n${FENCE}\nM`, 1],
  [`${FENCE}\nM`, 0],
  ['~~~\nM\n~~~\n\n`M`', 0],
  [`- a\n\n  ${FENCE}js\n  M\n  ${FENCE}\n- M`, 1],
  ['    M\n\nM', 1],
  ['a\n    M', 1],
  ['| `a` | M |\n|---|---|\n| M `x\\|M` | `M` |', 2],
  ['`M`\r\n\r\nM `M`\r\nM', 2],
  ['M `M` `M` M\n\nM\n\n`M`', 3],
];

it.each(TEXTS)('takes the same for code as the parser does: %j', (pattern, expected) => {
  const text = pattern.replaceAll('M', '<@m_mara_demo>');
  const tokens = getParser().parse(text, {});
  const drawn = tokens.flatMap(({ children }) => children ?? []).filter(({ type }) => type === 'mention');
  let changed = 0;
  const rebuilt = escapeCode(text, (stretch) => {
    changed += stretch.match(mentionRegex)?.length ?? 0;
    return stretch;
  });
  expect(rebuilt).toBe(text);
  expect([drawn.length, changed]).toEqual([expected, expected]);
});

it('knows a kind for each symbol', () => {
  const text =
    '<@here> <~abcdefg> <!1234567> <#abc_def!> <^12345678901234> <??abcdefg> <?abcdefg> <~here> <@short>';
  const kinds = [...text.matchAll(mentionRegex)].map(([, symbol]) => getMentionBySymbol(symbol!)?.id);
  expect(kinds).toEqual(['user', 'label', 'task', 'project', 'milestone', 'taskgroup', 'discussion']);
  expect(getMentionBySymbol('constructor')).toBeUndefined();
});

const users = [
  { id: 'u_mara00', name: 'Mara $& Co' },
  { id: 'u_leon00', name: '', email: 'leon@a.org' },
];
const labels = [{ id: 'abcdefgh', name: 'Design' }] as never;

it.each([
  ['ping <@everyone>, <@u_mara00> and <@u_leon00>', 'ping @everyone, @Mara $& Co and @leon@a.org'],
  ['see [<@u_mara00>](x) <~abcdefgh>', 'see [<@u_mara00>](x) @Design'],
  ['`<@u_mara00>` <@nobody00>', '`<@u_mara00>` <span data-type="user" data-id="nobody00">@nobody00</span>'],
])('reads %s', (text, expected) => {
  expect(deserialize(text, users, labels, true)).toBe(expected);
});

it('reads a long text full of brackets at once', () => {
  const brackets = '[]('.repeat(20_000);
  expect(deserialize(`${brackets}<@u_mara00>`, users, labels, true)).toBe(`${brackets}@Mara $& Co`);
});

it('gives back what it can’t read', () => {
  expect(deserialize(undefined as never, users, labels, true)).toBeUndefined();
  expect(deserialize('<@everyone>', [], labels, true)).toContain('data-id="everyone"');
});

it.each([
  ['hello @', 7, ''],
  ['hello @ma', 9, 'ma'],
  ['hello @ma x', 11, 'ma x'],
  ['hello @a\nb', 10, 'a b'],
  ['hello', 5, null],
  ['', 0, null],
  ['ab@cd', 5, null],
  ['hi @bob', 2, 'hi'],
  ['\u200b@bo', 4, 'bo'],
])('finds what is being typed in %j at %i', (text, caret, expected) => {
  expect(getInputAfterTrigger(text, caret, '@')).toBe(expected);
});
