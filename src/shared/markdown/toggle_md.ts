import { escapeRegExp } from '@/core/utils';

/** A text in an editor, and what is selected of it. */
export interface TextSelection {
  text: string;
  start: number;
  end: number;
}

export interface Symbols {
  symbolBefore: string;
  symbolAfter?: string;
  /** the first number in `symbolBefore` counts the lines */
  increment?: boolean;
  /** takes the lines whole */
  fullLine?: boolean;
  /** the symbols stand on lines of their own, around all that is selected */
  wrapBlock?: boolean;
}

/** What is selected, with so many letters before and behind it. */
export const getSelectedText = ({ text, start, end }: TextSelection, before = 0, after = 0): string =>
  text.slice(Math.max(start - before, 0), end + after);

function withoutOuterBlanks(selection: TextSelection): TextSelection {
  const selected = getSelectedText(selection);
  const start = selection.start + selected.length - selected.trimStart().length;
  return { ...selection, start, end: start + selected.trim().length };
}

function toWholeLines({ text, start, end }: TextSelection): TextSelection {
  const [restOfLine = ''] = text.slice(end).split('\n', 1);
  return { text, start: text.slice(0, start).lastIndexOf('\n') + 1, end: end + restOfLine.length };
}

/** Puts what is selected between two symbols, line by line, or takes them away when all of it has them. */
export function toggleMd(
  selection: TextSelection,
  { symbolBefore, symbolAfter = '', increment, fullLine, wrapBlock }: Symbols,
): TextSelection {
  const opening = wrapBlock ? `${symbolBefore}\n` : symbolBefore;
  const closing = wrapBlock ? `\n${symbolAfter}` : symbolAfter;
  let chosen = withoutOuterBlanks(selection);
  const around = getSelectedText(chosen, opening.length, closing.length);
  if (around === opening + getSelectedText(chosen) + closing)
    chosen = { ...chosen, start: chosen.start - opening.length, end: chosen.end + closing.length };
  if (fullLine) chosen = toWholeLines(chosen);

  const { text, start, end } = chosen;
  const pieces = wrapBlock ? [getSelectedText(chosen)] : getSelectedText(chosen).split('\n');
  const anyOpening = increment ? opening.split(/\d+/).map(escapeRegExp).join('\\d+') : escapeRegExp(opening);
  const wrapped = new RegExp(`^(\\s*)${anyOpening}(.*)${escapeRegExp(closing)}(\\s*)$`, 's');
  const isSkipped = (piece: string) => pieces.length > 1 && !piece.trim();
  const isOn = pieces.every((piece) => isSkipped(piece) || wrapped.test(piece));
  const wrap = (piece: string, index: number) =>
    isSkipped(piece) || wrapped.test(piece)
      ? piece
      : piece.replace(
          piece.trim(),
          (core) => (increment ? opening.replace(/\d+/, `${index + 1}`) : opening) + core + closing,
        );
  const changed = pieces.map(isOn ? (piece) => piece.replace(wrapped, '$1$2$3') : wrap).join('\n');

  const needsLine = !!wrapBlock && !isOn;
  const head = text.slice(0, start) + (needsLine && /[^\n]$/.test(text.slice(0, start)) ? '\n' : '');
  const tail = (needsLine && /^[^\n]/.test(text.slice(end)) ? '\n' : '') + text.slice(end);
  // Where nothing was selected, the user goes on writing between the symbols.
  const isEmpty = !isOn && start === end;
  return {
    text: head + changed + tail,
    start: head.length + (isEmpty ? opening.length : 0),
    end: head.length + changed.length - (isEmpty ? closing.length : 0),
  };
}
