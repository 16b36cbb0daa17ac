import type { Emoji, EmojiMartData } from '@emoji-mart/data';

let loaded: EmojiMartData | undefined;

/** All emoji with their names. It is large, so it loads with the first question. */
export function getEmojiData(): EmojiMartData {
  // eslint-disable-next-line @typescript-eslint/no-require-imports -- only `require` loads it later and yet at once
  loaded ??= require('@emoji-mart/data') as EmojiMartData;
  return loaded;
}

const TONE = /^skin-tone-([2-6])$/;

/** By its name or an older one; nothing for what is no name. */
export function findEmoji(name: string, tone?: string): string | undefined {
  if (!/^[\w+-]+$/.test(name)) return undefined;
  const { emojis, aliases } = getEmojiData();
  const find = (id: string | undefined): Emoji | undefined =>
    id && Object.hasOwn(emojis, id) ? emojis[id] : undefined;
  const skins = (find(name) ?? find((aliases as Record<string, string>)[name]))?.skins;
  const index = Number(TONE.exec(tone ?? '')?.[1] ?? 1) - 1;
  return (skins?.[index] ?? skins?.[0])?.native;
}
