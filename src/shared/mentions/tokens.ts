// References to people and records inside rich text: "<@id>", "<~id>" and the like.

export const SPECIAL_MENTIONS = ['everyone', 'here', 'subscribers'] as const;

/** Its groups are the symbol and the id. Global: take a new one, or set `lastIndex`, before a test. */
export const mentionRegex = /<(@|!|#|\^|~|\?\?|\?)((?<=@)here|[0-9A-Za-z_!]{7,14})>/g;

export type MentionKind =
  'user' | 'label' | 'discussion' | 'project' | 'taskgroup' | 'task' | 'milestone' | 'subteam';

/** The app writes only the first two. Portfolios have no symbol. */
const KINDS: Readonly<Record<string, MentionKind>> = {
  '@': 'user',
  '~': 'label',
  '!': 'task',
  '#': 'project',
  '^': 'milestone',
  '??': 'taskgroup',
  '?': 'discussion',
};

export function getMentionBySymbol(symbol: string): { id: MentionKind } | undefined {
  const id = Object.hasOwn(KINDS, symbol) ? KINDS[symbol] : undefined;
  return id && { id };
}
