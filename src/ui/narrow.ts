import { useWindowDimensions, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

/** Less than the window's where a notch or the system's buttons lie beside a screen. */
export function useScreenWidth() {
  const { left, right } = useSafeAreaInsets();
  return useWindowDimensions().width - left - right;
}

/** In a wide window forms and sheets are no wider than on a phone that lies on its side. */
const MOST_WIDTH = 600;

export const useNarrowWidth = () => Math.min(useScreenWidth(), MOST_WIDTH);

export const narrow: ViewStyle = { width: '100%', maxWidth: MOST_WIDTH, alignSelf: 'center' };
