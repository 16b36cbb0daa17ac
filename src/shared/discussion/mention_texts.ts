import { weakMapMemoize } from 'reselect';
import { escapeRegExp } from '@/core/utils';
import type { LabelRecord, UserRecord } from '@/store/records';
import { escapeCode, mentionRegex, SPECIAL_MENTIONS } from '../mentions';

// Whoever writes types "@" and a name; the service keeps a token such as "<@id>" in its place.

type Users = readonly Pick<UserRecord, 'id' | 'name' | 'email'>[];
type Labels = readonly Pick<LabelRecord, 'id' | 'name'>[];

/** What may follow a name without being a part of it. */
export const BOUNDARY = /(?![\p{L}\p{N}\p{M}])/u;

export interface MentionWords {
  tokens: ReadonlyMap<string, string>;
  names: ReadonlyMap<string, string>;
  pattern: RegExp;
}

/**
 * Tells those with one name apart: a character that shows nothing and goes with the last letter, so that it stays in
 * the text through drafts and changes.
 */
const getMark = (place: number) => String.fromCodePoint(0xe0100 + place);

/** The names that can be mentioned, each with its token. Typed by hand, a name means the first who has it. */
export const getMentionWords = weakMapMemoize((users: Users, labels: Labels): MentionWords => {
  const namesakes = new Map<string, string[]>();
  const add = (word: string | null | undefined, token: string) =>
    word && namesakes.set(word, [...(namesakes.get(word) ?? []), token]);
  for (const word of SPECIAL_MENTIONS) add(word, `<@${word}>`);
  for (const { id, name, email } of users) add(name || email, `<@${id}>`);
  for (const { id, name } of labels) add(name, `<~${id}>`);

  const tokens = new Map<string, string>();
  const names = new Map<string, string>();
  for (const [word, all] of namesakes) {
    tokens.set(word, all[0]!);
    // By their ids, since lists change their order.
    [...all].sort().forEach((token, place) => {
      const name = all.length > 1 ? word + getMark(place) : word;
      tokens.set(name, token);
      names.set(token, name);
    });
  }
  for (const word of SPECIAL_MENTIONS) names.delete(`<@${word}>`); // they stay tokens while a text is changed

  // The longest name wins: Ann must not take the place of Ann Lee.
  const words = [...tokens.keys()].sort((a, b) => b.length - a.length).map(escapeRegExp);
  const pattern = new RegExp(`(^|\\s)@(${words.join('|')})${BOUNDARY.source}`, 'gu');
  return { tokens, names, pattern };
});

const writeTokens = (text: string, { tokens, pattern }: MentionWords) =>
  text.replace(pattern, (_found, before: string, word: string) => before + tokens.get(word));

/** Puts tokens in place of typed mentions, but not in code. */
export const serializeMentions = (text: string, words: MentionWords): string =>
  escapeCode(text, (stretch) => writeTokens(stretch, words));

/**
 * The other way round, for editing. A token stays as it is unless saving the text would bring back the very same: a
 * name may run into what follows it.
 */
export const readBackMentions = (text: string, words: MentionWords): string =>
  escapeCode(text, (stretch) => {
    let read = stretch;
    // From the end, so that what follows a name is read already.
    for (const { 0: token, index } of [...stretch.matchAll(mentionRegex)].reverse()) {
      const name = words.names.get(token);
      const before = read.slice(0, index);
      const after = read.slice(index + token.length);
      if (!name || !/(^|\s)$/.test(before)) continue;
      const saved = writeTokens(`@${name}${after}`, words);
      if (saved === token + writeTokens(`|${after}`, words).slice(1)) read = `${before}@${name}${after}`;
    }
    return read;
  });
