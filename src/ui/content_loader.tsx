import { useEffect, useId, type ReactNode } from 'react';
import { View } from 'react-native';
import Animated, {
  cancelAnimation,
  Easing,
  useAnimatedProps,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';
import Svg, { ClipPath, Defs, LinearGradient, Rect, Stop } from 'react-native-svg';
import { useThemeName, type ThemeName } from '@/core/theme';
import { useLoadingNote } from './loading_note';

const AnimatedGradient = Animated.createAnimatedComponent(LinearGradient);

/** The two colours of skeletons. */
export function getLoaderColors(theme: ThemeName | undefined) {
  return theme === 'dark'
    ? { primary: '#40496f', secondary: '#5f657d' }
    : { primary: '#f0f0f0', secondary: '#e0e0e0' };
}

export interface ContentLoaderProps {
  width?: number;
  height?: number;
  viewBox?: string;
  primaryColor?: string;
  secondaryColor?: string;
  /** of one sweep, in milliseconds */
  duration?: number;
  animate?: boolean;
  /** stands where nobody may be looking, as in the closed side menu */
  isAside?: boolean;
  /** the skeleton: `Rect`s of react-native-svg */
  children?: ReactNode;
}

/** A skeleton: the shapes rest in the primary colour, and a band of the secondary one sweeps across them. */
export function ContentLoader({
  width = 300,
  height = 200,
  viewBox = `0 0 ${width} ${height}`,
  primaryColor,
  secondaryColor,
  duration = 2000,
  animate = true,
  isAside = false,
  children,
}: ContentLoaderProps) {
  const theme = useThemeName();
  const colors = getLoaderColors(theme);
  const id = useId();
  const progress = useSharedValue(0);
  useLoadingNote(!isAside);
  useEffect(() => {
    if (!animate) return;
    progress.set(0);
    progress.set(withRepeat(withTiming(1, { duration, easing: Easing.linear }), -1));
    return () => cancelAnimation(progress);
  }, [animate, duration, progress]);

  // The gradient is as wide as the picture and moves from two widths before it to one behind it. As long as it can't be
  // seen it stays where it is, so that a short wait costs the script nothing.
  const gradient = useAnimatedProps(() => {
    const start = Math.max(-1, -2 + 3 * progress.get()) * width;
    return { x1: start, x2: start + width };
  });
  const primary = primaryColor ?? colors.primary;
  return (
    // At full strength they would be brighter in the dark than what they stand for.
    <View aria-hidden style={theme === 'dark' && !primaryColor && { opacity: 0.4 }}>
      <Svg width={width} height={height} viewBox={viewBox}>
        <Defs>
          <ClipPath id={`${id}shapes`}>{children}</ClipPath>
          <AnimatedGradient
            id={`${id}sweep`}
            gradientUnits="userSpaceOnUse"
            y1={0}
            y2={0}
            x1={-width}
            x2={0}
            animatedProps={gradient}
          >
            <Stop offset={0} stopColor={primary} />
            <Stop offset={0.5} stopColor={secondaryColor ?? colors.secondary} />
            <Stop offset={1} stopColor={primary} />
          </AnimatedGradient>
        </Defs>
        <Rect width="100%" height="100%" fill={`url(#${id}sweep)`} clipPath={`url(#${id}shapes)`} />
      </Svg>
    </View>
  );
}

/** Rows of the side menu while it loads; `theme` is that of a menu with a look of its own. */
export function NavItemPlaceholder({ count = 1, theme }: { count?: number; theme?: ThemeName }) {
  const colors = theme && getLoaderColors(theme);
  return (
    <View style={{ flex: 1, justifyContent: 'flex-end' }}>
      {Array.from({ length: count }, (_, index) => (
        <View key={index} style={{ marginVertical: 5 }}>
          <ContentLoader
            isAside
            width={250}
            height={28}
            primaryColor={colors?.primary}
            secondaryColor={colors?.secondary}
          >
            <Rect x={0} y={0} rx={8} ry={8} width={28} height={28} />
            <Rect x={38} y={10} rx={5} ry={5} width={180} height={8} />
          </ContentLoader>
        </View>
      ))}
    </View>
  );
}
