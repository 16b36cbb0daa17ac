import { Image, type ImageSource } from 'expo-image';
import { memo, useState, type ReactNode } from 'react';
import { Platform, Pressable, StyleSheet, Text, View } from 'react-native';
import { config } from '@/core/config';
import { getTextColorOn, useThemeName, type Theme } from '@/core/theme';
import { Bubble } from './count_bubble';
import { TouchMargin } from './touch_margin';
import { useStyled } from './use_styled';

export interface AvatarBaseProps {
  size?: number;
  /** the address of a picture */
  image?: string | null;
  /** a picture that comes with the app */
  imageSource?: ImageSource | number;
  icon?: ReactNode;
  /** initials, or the number of people who are left out */
  text?: string | null;
  /** the initials' background, from left to right */
  color?: string | null;
  secondaryColor?: string | null;
  /** round, rather than a square with rounded corners */
  circle?: boolean;
  /** a ring in the page's colour, for pictures that overlap */
  border?: boolean;
  notificationsCount?: number;
  showStatus?: boolean;
  online?: boolean;
  /** whose picture it is, for screen readers */
  label?: string | null;
  onPress?: () => void;
}

const SMALLEST_TEXT = 11;
/** The least size at which two letters of that size fit in. */
const ROOM_FOR_TWO = 20;

/** What stands in a member's, a project's or a team's record about its picture. */
interface Pictured {
  avatar?: string | null;
  logo?: string | null;
  initials?: string | null;
  color?: string | null;
  secondary_color?: string | null;
}

/** The record's picture: `<AvatarBase {...getFace(team)} />`. */
export const getFace = ({ avatar, logo, initials, color, secondary_color }: Pictured) => ({
  image: avatar ?? logo,
  text: initials,
  color,
  secondaryColor: secondary_color,
});

/** The picture's address at the image service, twice as large as it is drawn, when the service stores it. */
export function getImageUrl(image: string, size: number): string {
  const { USER_ASSETS_BASE_URL, IMAGE_SERVICE_BASE_URL } = config;
  if (!USER_ASSETS_BASE_URL || !image.startsWith(USER_ASSETS_BASE_URL)) return image;
  const path = image.slice(USER_ASSETS_BASE_URL.length);
  return `${IMAGE_SERVICE_BASE_URL}${path}?tr=w-${size * 2},h-${size * 2}`;
}

/** As large as the picture allows, and never too small to be read. */
const getFontSize = (size: number, text?: string | null) =>
  Math.max(SMALLEST_TEXT, size * (text?.length === 3 ? 0.32 : 0.45));

// React Native knows the property under another name than browsers.
export function makeGradient(from: string, to: string, direction = 'to right') {
  const gradient = `linear-gradient(${direction}, ${from}, ${to})`;
  return Platform.OS === 'web' ? { backgroundImage: gradient } : { experimental_backgroundImage: gradient };
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    content: {
      ...StyleSheet.absoluteFill,
      alignItems: 'center',
      justifyContent: 'center',
      overflow: 'hidden',
    },
    picture: { width: '100%', height: '100%' },
    text: { fontWeight: '700' },
    ring: { borderWidth: 2, borderColor: theme['background-basic-color-1'] },
    bubble: {
      position: 'absolute',
      top: Platform.OS === 'android' ? 0 : -6,
      right: Platform.OS === 'android' ? 0 : -6,
    },
    status: {
      position: 'absolute',
      right: -1,
      bottom: -1,
      width: 8,
      height: 8,
      borderWidth: 1,
      borderRadius: 4,
      borderColor: theme['background-basic-color-1'],
      backgroundColor: theme['color-basic-600'],
    },
    online: { backgroundColor: theme['color-primary-500'] },
  });

/** One picture of a person, a project or a team: a photo, an icon, or initials on two colours. */
export const AvatarBase = memo(function AvatarBase({
  size = 30,
  image,
  imageSource,
  icon,
  text,
  color,
  secondaryColor,
  circle,
  border,
  notificationsCount,
  showStatus,
  online,
  label,
  onPress,
}: AvatarBaseProps) {
  const styles = useStyled(makeStyles);
  const dark = useThemeName() === 'dark';
  const [missing, setMissing] = useState<string>();
  const borderRadius = circle ? size / 2 : size < 20 ? 4 : 8;

  const drawContent = () => {
    if (imageSource) return <Image source={imageSource} style={styles.picture} />;
    if (icon) return icon;
    if (image && image !== missing)
      return (
        <Image
          source={getImageUrl(image, size)}
          recyclingKey={image}
          contentFit="cover"
          style={styles.picture}
          onError={() => setMissing(image)}
        />
      );
    const from = color || (dark ? '#2f2f3c' : '#ccc');
    const to = secondaryColor || from;
    return (
      <View style={[styles.content, makeGradient(from, to)]}>
        <Text
          allowFontScaling={false}
          numberOfLines={1}
          style={[styles.text, { color: getTextColorOn(from, to), fontSize: getFontSize(size, text) }]}
        >
          {size < ROOM_FOR_TWO ? text?.slice(0, 1) : text}
        </Text>
      </View>
    );
  };
  const content = (
    <>
      {/* Screen readers take the label, or the name beside the picture: initials would only repeat it. */}
      <View aria-hidden style={[styles.content, { borderRadius }, border && styles.ring]}>
        {drawContent()}
      </View>
      {notificationsCount ? (
        <View style={styles.bubble}>
          <Bubble count={notificationsCount} size="small" />
        </View>
      ) : null}
      {showStatus && <View style={[styles.status, online && styles.online]} />}
    </>
  );
  const box = { width: size, height: size };
  if (!onPress)
    return (
      <View role={label ? 'img' : undefined} aria-label={label ?? undefined} style={box}>
        {content}
      </View>
    );
  return (
    <Pressable role="button" aria-label={label ?? text ?? undefined} onPress={onPress} style={box}>
      <TouchMargin size={Math.max(0, (44 - size) / 2)} />
      {content}
    </Pressable>
  );
});
