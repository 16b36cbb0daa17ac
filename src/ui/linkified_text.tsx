import { LinkifyIt } from 'linkify-it';
import { useMemo } from 'react';
import { Text, type StyleProp, type TextProps, type TextStyle } from 'react-native';
import { useTheme } from '@/core/theme';

const linkify = new LinkifyIt({ fuzzyLink: true, fuzzyEmail: false });

type Piece = { text: string; url?: string };

/** Every link has one of these. To look for links takes far longer, and most names have none. */
const MAY_HAVE_LINKS = /\.|:\/\//;

/** The text in pieces: its web links, and what stands between them. */
export function splitLinks(text: string): Piece[] {
  if (!MAY_HAVE_LINKS.test(text)) return text ? [{ text }] : [];
  const pieces: Piece[] = [];
  let end = 0;
  for (const link of linkify.match(text) ?? []) {
    if (!/^https?:/i.test(link.url)) continue;
    if (link.index > end) pieces.push({ text: text.slice(end, link.index) });
    pieces.push({ text: link.text, url: link.url });
    end = link.lastIndex;
  }
  if (end < text.length) pieces.push({ text: text.slice(end) });
  return pieces;
}

interface LinkifiedTextProps extends Omit<TextProps, 'children'> {
  children?: string;
  /** called with the address of a tapped link; without it links are drawn, but can't be tapped */
  onLinkPress?: (url: string) => void;
  linkStyle?: StyleProp<TextStyle>;
}

export function LinkifiedText({ children = '', onLinkPress, linkStyle, ...text }: LinkifiedTextProps) {
  const theme = useTheme();
  const pieces = useMemo(() => splitLinks(children), [children]);
  return (
    <Text {...text}>
      {pieces.map(({ text: piece, url }, index) =>
        url ? (
          <Text
            key={index}
            role={onLinkPress && 'link'}
            onPress={onLinkPress && (() => onLinkPress(url))}
            style={[{ color: theme['text-primary-color'], textDecorationLine: 'underline' }, linkStyle]}
          >
            {piece}
          </Text>
        ) : (
          piece
        ),
      )}
    </Text>
  );
}
