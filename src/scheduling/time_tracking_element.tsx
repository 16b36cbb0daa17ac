import { Platform, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { ThemeConstants } from '@/core/theme';
import { useRunningTimeEntries } from '@/domain/time_entries';
import { useCurrentUserId } from '@/domain/users/hooks';

const TABLET_WIDTH = 600;
/** A status bar without a notch is no higher. */
const PLAIN_STATUS_BAR = 20;

/** A dot in the corner of the screen, for as long as a timer of the user runs. */
export function TimeTrackingElement() {
  const { width, height } = useWindowDimensions();
  const { top, left } = useSafeAreaInsets();
  const { data: running } = useRunningTimeEntries(useCurrentUserId());
  if (!running?.length) return null;

  const isTablet = Math.min(width, height) >= TABLET_WIDTH;
  const place = () => {
    if (Platform.OS === 'android') return styles.android;
    if (isTablet) return styles.tablet;
    return Math.max(top, left) > PLAIN_STATUS_BAR ? styles.notch : null;
  };
  return <View role="img" aria-label="A timer is running" style={[styles.dot, place()]} />;
}

// It lies over every screen, and all touches go to those.
TimeTrackingElement.options = {
  layout: { componentBackgroundColor: 'transparent' },
  overlay: { interceptTouchOutside: false },
};

const styles = StyleSheet.create({
  dot: {
    position: 'absolute',
    zIndex: 9999999,
    top: 1,
    left: 1,
    width: 8,
    height: 8,
    borderRadius: 10,
    backgroundColor: ThemeConstants.colors.colorPersianGreen,
    pointerEvents: 'none',
  },
  notch: { top: 26, left: 26 },
  tablet: { top: 2, left: 5 },
  android: { top: 0, left: 0, borderTopLeftRadius: 0, borderTopRightRadius: 0, borderBottomLeftRadius: 0 },
});
