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
}: KeyboardAwareScrollViewProps) => <ScrollViewComponent scrollEventThrottle={SCROLL_EVENT_MS} {...props} />;

/**
 * Without it a long list hears only of the beginning and the end, and shows no rows between. More often would draw them
 * in more steps than a slow phone can take.
 */
const SCROLL_EVENT_MS = 50;
