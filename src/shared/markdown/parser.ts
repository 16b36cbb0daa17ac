import MarkdownIt from 'markdown-it';
import type { MarkdownIt as Parser, StateInline, Token } from 'markdown-it';
import emojis from 'markdown-it-emoji/lib/data/full.mjs';
import { getMentionBySymbol, mentionRegex } from '../mentions/tokens';

export type { Token };

const LINK_SCHEMES = /^(https?|mailto|tel):/i;

const MENTION = new RegExp(mentionRegex.source, 'y');
/** A mention becomes a token of its own, wherever text may stand; its `info` is the kind, its content the id. */
function readMention(state: StateInline, silent: boolean): boolean {
  MENTION.lastIndex = state.pos;
  const [found, symbol = '', id = ''] = MENTION.exec(state.src) ?? [];
  const kind = getMentionBySymbol(symbol);
  if (!found || !kind || state.pos + found.length > state.posMax) return false;
  if (!silent) {
    const token = state.push('mention', '', 0);
    token.info = kind.id;
    token.content = id;
  }
  state.pos += found.length;
  return true;
}

const IN_BRACKETS = /<[^\s<>`[\]\\]+>/y;
/** What stands between angle brackets is shown as written: its "_" and "*" format nothing. */
function readBrackets(state: StateInline, silent: boolean): boolean {
  IN_BRACKETS.lastIndex = state.pos;
  const [found] = IN_BRACKETS.exec(state.src) ?? [];
  if (!found || !/[_*]|~~|--/.test(found) || state.pos + found.length > state.posMax) return false;
  if (!silent) {
    const token = state.push('text_special', '', 0);
    token.content = found;
    token.markup = found;
  }
  state.pos += found.length;
  return true;
}

const EMOJI = /:([\w+-]+):/y;
/** ":tada:". The plugin that does the same tries all 1,900 names at every letter, which takes phones long. */
function readEmoji(state: StateInline, silent: boolean): boolean {
  EMOJI.lastIndex = state.pos;
  const [found, name = ''] = EMOJI.exec(state.src) ?? [];
  if (!found || !Object.hasOwn(emojis, name) || state.pos + found.length > state.posMax) return false;
  if (!silent) state.push('emoji', '', 0).content = emojis[name]!;
  state.pos += found.length;
  return true;
}

function createParser(disabledRules: readonly string[]): Parser {
  const parser = new MarkdownIt({ html: false, linkify: true, typographer: true, breaks: true });
  parser.validateLink = (url) => LINK_SCHEMES.test(url.trim());
  parser.linkify.add('www.', {
    validate(text, pos, linkify) {
      const length = linkify.testSchemaAt(`http://www.${text.slice(pos)}`, 'http:', 'http:'.length);
      return Math.max(0, length - '//www.'.length);
    },
    normalize(match) {
      match.url = `http://${match.url}`;
    },
  });
  parser.inline.ruler.before('autolink', 'mention', readMention);
  parser.inline.ruler.after('autolink', 'brackets', readBrackets);
  parser.inline.ruler.push('emoji', readEmoji);
  return parser.disable([...disabledRules], true);
}

/** To make one takes longer than to read a page of text. */
const parsers = new Map<string, Parser>();

export function getParser(disabledRules: readonly string[] = []): Parser {
  const key = disabledRules.join();
  const parser = parsers.get(key) ?? createParser(disabledRules);
  parsers.set(key, parser);
  return parser;
}
