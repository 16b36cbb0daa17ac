import type { View } from './views';

/** A letter's width in parts of the text's size, about as in the systems' own fonts. */
function getWidth(letter: string): number {
  if (/[iljtf.,:;!'|()[\] ]/.test(letter)) return 0.3;
  if (/[mwMW@%…]/.test(letter)) return 0.85;
  return /[A-Z0-9]/.test(letter) ? 0.63 : letter > '\u2600' ? 1.2 : 0.54;
}

interface Part {
  text: string;
  size: number;
  lineHeight?: number;
}

/** What the texts around it say of a text holds for it, too. A field without a text shows its hint. */
function readParts({ props, children }: View, outer?: Part): Part[] {
  const part = {
    text: props.text || props.placeholder || '',
    size: props.fontSize ?? outer?.size ?? 14,
    lineHeight: props.lineHeight ?? outer?.lineHeight,
  };
  return [part, ...children.flatMap((child) => readParts(child, part))].filter(({ text }) => text);
}

/** The room that a text takes when its lines may be so long. */
export function measureText(view: View, most: number): { width: number; height: number } {
  const { numberOfLines, multiline } = view.props;
  const longest = /TextInput/.test(view.name) && !multiline ? Infinity : most;
  const parts = readParts(view);
  let [width, line, word, lines] = [0, 0, 0, 1];
  const endWord = () => {
    if (line && line + word > longest) [line, lines] = [0, lines + 1];
    line += word;
    word = 0;
    width = Math.max(width, line);
  };
  for (const { text, size } of parts)
    for (const letter of text) {
      word += getWidth(letter) * size;
      if (/\s/.test(letter)) endWord();
      if (letter === '\n') [line, lines] = [0, lines + 1];
    }
  endWord();
  const lineHeight = Math.max(0, ...parts.map((part) => part.lineHeight ?? part.size * 1.2));
  return { width: Math.min(width, most), height: lineHeight * Math.min(lines, numberOfLines || lines) };
}
