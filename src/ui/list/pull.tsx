import { Platform, RefreshControl, type ViewProps } from 'react-native';
import { withDelay, withSequence, withTiming, type SharedValue } from 'react-native-reanimated';
import { REFRESH_PULL } from '../refresh_indicator';

const CLEAR = 'transparent';

/**
 * Makes a list's scroll position negative while it is pulled past its top. iOS does so by itself. On Android a list
 * stays where it is, and the system tells of the pull: its own sign of it is hidden, since the app has one.
 */
export function usePull(
  scrollY: SharedValue<number>,
  /** for a list that begins at its lower edge, and is pulled up */
  _reversed?: boolean,
): {
  touches?: ViewProps;
  refreshControl?: React.JSX.Element;
} {
  if (Platform.OS !== 'android') return {};
  const pull = () =>
    scrollY.set(
      withSequence(
        withTiming(-REFRESH_PULL, { duration: 100 }),
        withDelay(100, withTiming(0, { duration: 200 })),
      ),
    );
  return {
    refreshControl: (
      <RefreshControl refreshing={false} colors={[CLEAR]} progressBackgroundColor={CLEAR} onRefresh={pull} />
    ),
  };
}
