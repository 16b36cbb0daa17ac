import type { LabelRecord, UserRecord } from '@/store/records';
import { escapeCode } from './code';
import { getMentionBySymbol, mentionRegex, SPECIAL_MENTIONS } from './tokens';

export { escapeCode } from './code';
export { getMentionBySymbol, type MentionKind, mentionRegex, SPECIAL_MENTIONS } from './tokens';

type People = readonly Pick<UserRecord, 'id' | 'name' | 'email'>[];
type Labels = readonly Pick<LabelRecord, 'id' | 'name'>[];

// Without brackets inside, or a text full of them would take forever.
const LINK = /(\[[^[\]\n]*\]\([^()\n]*\))/;

/** A stored text as it is read: with names in place of mentions. Links and code stay as they are. */
export function deserialize(text: string, users: People, labels: Labels, _plain: true): string {
  const getName = (symbol: string, id: string) => {
    if (symbol === '~') return labels.find((label) => label.id === id)?.name;
    if (symbol !== '@' || !users.length) return undefined;
    if (SPECIAL_MENTIONS.some((word) => word === id)) return id;
    const user = users.find((one) => one.id === id);
    return user?.name || user?.email;
  };
  const nameMentions = (stretch: string) =>
    stretch.replace(mentionRegex, (token, symbol: string, id: string) => {
      const kind = getMentionBySymbol(symbol);
      if (!kind) return token;
      const name = getName(symbol, id);
      return name ? `@${name}` : `<span data-type="${kind.id}" data-id="${id}">@${id}</span>`;
    });
  try {
    return escapeCode(text, (stretch) =>
      stretch
        .split(LINK)
        .map((piece, index) => (index % 2 ? piece : nameMentions(piece)))
        .join(''),
    );
  } catch {
    return text;
  }
}

/** What is being typed after the last trigger, such as "@"; null when nothing is. */
export function getInputAfterTrigger(text: string, caret: number, trigger: string): string | null {
  // Not in an address: a trigger follows a space or begins the text.
  const isThere = text?.split(/[\s\u200b]/).some((word) => word.startsWith(trigger));
  if (!isThere) return null;
  const before = text.slice(0, caret);
  if (before.endsWith(trigger)) return '';
  return before.split(trigger).at(-1)?.replace(/\s/g, ' ') || null;
}

export const removeTextAfter = (text: string, position: number, count: number): string =>
  text.slice(0, position) + text.slice(position + count);

export const insertTextAtPosition = (text: string, insert: string, position: number): string =>
  text.slice(0, position) + insert + text.slice(position);
