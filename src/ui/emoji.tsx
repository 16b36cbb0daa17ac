import emojis from 'markdown-it-emoji/lib/data/full.mjs';
import { Text, type StyleProp, type TextStyle } from 'react-native';
import { useTheme } from '@/core/theme';
import { findEmoji } from './emoji_data';

/** The emoji of a name such as "balloon" or ":balloon:"; any other text, an emoji itself included, as it came. */
export function readEmoji(name: string): string {
  // A skin tone stands behind the name, as a second one: ":wave::skin-tone-3:".
  const [word = '', tone] = name.split(':').filter(Boolean);
  if (!tone && Object.hasOwn(emojis, word)) return emojis[word]!;
  return findEmoji(word, tone) ?? emojis[word] ?? name;
}

export function Emoji({
  name,
  size = 16,
  style,
}: {
  name: string;
  size?: number;
  style?: StyleProp<TextStyle>;
}) {
  const theme = useTheme();
  const look = {
    flexShrink: 0, // browsers would cut it in half beside a long name
    fontSize: size * 0.85,
    lineHeight: size * 1.15,
    color: theme['text-basic-color'],
  };
  return (
    <Text allowFontScaling={false} numberOfLines={1} style={[look, style]}>
      {readEmoji(name)}
    </Text>
  );
}
