import type { Emoji, EmojiMartData } from '@emoji-mart/data';
import { useQuery } from '@tanstack/react-query';

/** All emoji with their names. They are large: a browser fetches them when somebody first needs them. */
export const useEmojiData = () =>
  useQuery({
    queryKey: ['emoji data'],
    queryFn: async () => (await import('@emoji-mart/data')) as unknown as EmojiMartData,
    staleTime: Infinity,
    gcTime: Infinity,
    // On phones they are there without a network.
    networkMode: 'always',
    refetchOnReconnect: true,
  });

const TONE = /^skin-tone-([2-6])$/;

/** By its name or an older one; nothing for what is no name. */
export function findEmoji(
  { emojis, aliases }: EmojiMartData,
  name: string,
  tone?: string,
): string | undefined {
  const find = (id: string | undefined): Emoji | undefined =>
    id && Object.hasOwn(emojis, id) ? emojis[id] : undefined;
  const skins = (find(name) ?? find(aliases[name]))?.skins;
  const index = Number(TONE.exec(tone ?? '')?.[1] ?? 1) - 1;
  return (skins?.[index] ?? skins?.[0])?.native;
}
