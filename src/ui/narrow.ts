import { useWindowDimensions, type ViewStyle } from 'react-native';

/** In a wide window forms and sheets are no wider than on a phone that lies on its side. */
const MOST_WIDTH = 600;

export const useNarrowWidth = () => Math.min(useWindowDimensions().width, MOST_WIDTH);

export const narrow: ViewStyle = { width: '100%', maxWidth: MOST_WIDTH, alignSelf: 'center' };
