import { ScrollView, type ScrollViewProps } from 'react-native';

/** Browsers bring the field that is typed in into view themselves. */
export const KeyboardAwareScrollView = ({
  bottomOffset: _bottomOffset,
  ...props
}: ScrollViewProps & { bottomOffset?: number }) => <ScrollView {...props} />;
