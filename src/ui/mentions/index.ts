import type { LabelRecord, UserRecord } from '@/store/records';

// References to people and records inside rich text: "<@id>", "<~id>" and the like.

export const SPECIAL_MENTIONS = ['everyone', 'here', 'subscribers'] as const;

/** Its groups are the symbol and the id. Global: take a new one, or set `lastIndex`, before a test. */
export const mentionRegex = /<(@|!|#|\^|~|\?\?|\?)([0-9A-Za-z_!]{7,14}|everyone|here|subscribers)>/g;

export type MentionKind =
  'user' | 'label' | 'discussion' | 'project' | 'taskgroup' | 'task' | 'milestone' | 'subteam';

/** TODO: the other kinds. */
export const getMentionBySymbol = (symbol: string): { id: MentionKind } | undefined =>
  symbol === '@' ? { id: 'user' } : symbol === '~' ? { id: 'label' } : undefined;

/** Changes a text everywhere but in code. */
export const escapeCode = (text: string, transform: (stretch: string) => string): string =>
  text
    .split(/(```[\s\S]*?```|`[^`]*`)/)
    .map((stretch, index) => (index % 2 ? stretch : transform(stretch)))
    .join('');

/** A stored text as it is read: with names in place of mentions. */
export function deserialize(
  text: string,
  users: readonly UserRecord[],
  labels: readonly Pick<LabelRecord, 'id' | 'name'>[],
  _plain: true,
): string {
  return escapeCode(text, (stretch) =>
    stretch.replace(mentionRegex, (token, symbol: string, id: string) => {
      const found = (symbol === '~' ? labels : users).find((record) => record.id === id);
      return found?.name ? `@${found.name}` : token;
    }),
  );
}

/** What is being typed after the last trigger, such as "@"; null when nothing is. */
export function getInputAfterTrigger(text: string, caret: number, trigger: string): string | null {
  const start = text.lastIndexOf(trigger, caret - 1);
  return start < 0 ? null : text.slice(start + trigger.length, caret);
}

export const removeTextAfter = (text: string, position: number, count: number): string =>
  text.slice(0, position) + text.slice(position + count);

export const insertTextAtPosition = (text: string, insert: string, position: number): string =>
  text.slice(0, position) + insert + text.slice(position);
