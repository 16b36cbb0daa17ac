import type { ComponentType } from 'react';
import { ScrollView, type ScrollViewProps } from 'react-native';

interface KeyboardAwareScrollViewProps extends ScrollViewProps {
  bottomOffset?: number;
  ScrollViewComponent?: ComponentType<any>;
}

/** Browsers bring the field that is typed in into view themselves. */
export const KeyboardAwareScrollView = ({
  bottomOffset: _bottomOffset,
  ScrollViewComponent = ScrollView,
  ...props
}: KeyboardAwareScrollViewProps) => <ScrollViewComponent {...props} />;
