import { getParser, type Token } from '../markdown/parser';

type Span = [start: number, end: number];

/** The offsets of the lines, and behind them that of the end. */
function getLineStarts(text: string): number[] {
  return [
    0,
    ...[...text.matchAll(/\r\n?|\n/g)].map(({ 0: { length }, index }) => index + length),
    text.length,
  ];
}

/** The parts of a paragraph that are code, by the parser's own judgement. */
function findCodeInLine(content: string, env: object): Span[] {
  if (!content.includes('`')) return [];
  const parser = getParser();
  const state = new parser.inline.State(content, parser, env as Record<string, unknown>, []);
  const starts: [number, Token][] = [];
  const push = state.push.bind(state);
  state.push = (type, tag, nesting) => {
    const token = push(type, tag, nesting);
    if (type === 'code_inline') starts.push([state.pos, token]);
    return token;
  };
  parser.inline.tokenize(state);
  return starts.map(([start, { markup }]) => {
    const closing = new RegExp(`(?<!\`)${markup}(?!\`)`, 'g');
    closing.lastIndex = start + markup.length;
    closing.exec(content);
    return [start, closing.lastIndex];
  });
}

/** As it stands in the text: behind the marks of lists and quotes, and with "\|" in tables. */
const toSource = (content: string) =>
  content
    .replace(/[.*+?^${}()|[\]\\]/g, '\\$&')
    .replace(/\\\|/g, '\\\\?\\|')
    .replace(/\n[ \t]*/g, '\\r?\\n[ \\t>]*');

/** Where code stands in a text: in blocks and within lines, as the parser draws it. */
function findCode(text: string): Span[] {
  const parser = getParser();
  const lineStarts = getLineStarts(text);
  const env = {};
  const tokens: Token[] = [];
  parser.block.parse(text.replace(/\r\n?/g, '\n'), parser, env, tokens);

  const found: Span[] = [];
  let position = 0;
  for (const { type, map, content } of tokens) {
    if (map) position = Math.max(position, lineStarts[map[0]]!);
    if (type === 'fence' || type === 'code_block') found.push([position, lineStarts[map![1]]!]);
    if (type !== 'inline') continue;
    const spans = findCodeInLine(content, env);
    if (!spans.length) continue;
    const cuts = [0, ...spans.flat(), content.length];
    const pieces = cuts.slice(1).map((cut, index) => `(${toSource(content.slice(cuts[index], cut))})`);
    const source = new RegExp(pieces.join(''), 'g');
    source.lastIndex = position;
    const match = source.exec(text);
    if (!match) continue;
    position = match.index;
    match.slice(1).forEach((piece, index) => {
      if (index % 2) found.push([position, position + piece.length]);
      position += piece.length;
    });
  }
  return found;
}

/** Changes a text everywhere but in code. */
export function escapeCode(text: string, transform: (stretch: string) => string): string {
  let end = 0;
  const pieces = findCode(text).map(([start, next]) => {
    const piece = transform(text.slice(end, start)) + text.slice(start, next);
    end = next;
    return piece;
  });
  return pieces.join('') + transform(text.slice(end));
}
