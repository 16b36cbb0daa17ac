import emojis from 'markdown-it-emoji/lib/data/full.mjs';
import { Text, type StyleProp, type TextStyle } from 'react-native';
import { useTheme } from '@/core/theme';
import { findEmoji, useEmojiData } from './emoji_data';

const NAME = /^[\w+-]+$/;

interface EmojiProps {
  /** a name such as "balloon" or ":balloon:"; any other text, an emoji itself included, shows as it came */
  name: string;
  size?: number;
  style?: StyleProp<TextStyle>;
}

export function Emoji({ name, ...look }: EmojiProps) {
  // A skin tone stands behind the name, as a second one: ":wave::skin-tone-3:".
  const [word = '', tone] = name.split(':').filter(Boolean);
  if (!NAME.test(word)) return <Sign {...look}>{name}</Sign>;
  if (!tone && Object.hasOwn(emojis, word)) return <Sign {...look}>{emojis[word]}</Sign>;
  return <RareEmoji {...look} name={name} word={word} tone={tone} />;
}

function RareEmoji({ name, word, tone, ...look }: EmojiProps & { word: string; tone?: string }) {
  const { data, isPending } = useEmojiData();
  const found = data && findEmoji(data, word, tone);
  // Nobody sees a name for a moment, where an emoji is on its way.
  return <Sign {...look}>{isPending ? '' : (found ?? emojis[word] ?? name)}</Sign>;
}

function Sign({ size = 16, style, children }: Omit<EmojiProps, 'name'> & { children?: string }) {
  const theme = useTheme();
  const look = {
    flexShrink: 0, // browsers would cut it in half beside a long name
    fontSize: size * 0.85,
    lineHeight: size * 1.15,
    color: theme['text-basic-color'],
  };
  return (
    <Text allowFontScaling={false} numberOfLines={1} style={[look, style]}>
      {children}
    </Text>
  );
}
