import { Image } from 'expo-image';
import { Pressable, StyleSheet, Text, useWindowDimensions, View, type PressableProps } from 'react-native';
import { useTheme, type Theme } from '@/core/theme';
import { readGifAddress } from '@/domain/messages/gif_address';
import { useStyled } from '@/ui/use_styled';

/** For an address without sensible sizes. */
const USUAL_SIZE = { width: 200, height: 150 };

interface GifImageProps extends PressableProps {
  url: string;
  width: number;
  height: number;
  /** what a press does, for screen readers */
  label?: string;
}

export function GifImage({ url, width, height, label = 'GIF', ...pressable }: GifImageProps) {
  const theme = useTheme();
  const image = (
    <Image
      source={url}
      recyclingKey={url}
      contentFit="cover"
      accessibilityLabel="GIF"
      style={[{ width, height, backgroundColor: theme['background-basic-color-3'] }, styles.image]}
    />
  );
  if (!pressable.onPress && !pressable.onLongPress) return image;
  return (
    <Pressable {...pressable} role="button" aria-label={label}>
      {image}
    </Pressable>
  );
}

/** What the avatar and the gaps beside a message take. */
const BESIDE = 84;

/** The body of a GIF message; its address says how large it is drawn. */
export function MessageGif({
  url = '',
  size = 'small',
  ...pressable
}: { url?: string; size?: 'small' } & PressableProps) {
  const { width: windowWidth } = useWindowDimensions();
  if (!url) return null;
  const gif = readGifAddress(url, size);
  const isSensible = gif.width > 0 && gif.height > 0 && gif.height / gif.width < 10;
  const { width, height } = isSensible ? gif : USUAL_SIZE;
  const scale = Math.min(1, (windowWidth - BESIDE) / width);
  return <GifImage {...pressable} url={gif.url} width={width * scale} height={height * scale} />;
}

/** Names whose pictures these are. */
export function Attribution({ children }: { children: string }) {
  const own = useStyled(makeStyles);
  return (
    <View style={own.box}>
      <Text style={own.text}>Powered by {children}</Text>
    </View>
  );
}

const styles = StyleSheet.create({ image: { borderRadius: 8 } });

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    box: {
      position: 'absolute',
      zIndex: 1,
      right: 8,
      bottom: 8,
      paddingHorizontal: 6,
      paddingVertical: 2,
      borderRadius: 4,
      backgroundColor: theme['color-basic-800'],
    },
    text: { fontSize: 11, color: '#fff' },
  });
