import { useImperativeHandle, useRef, type ComponentProps, type Ref } from 'react';
import { Keyboard, type LayoutChangeEvent, type ScrollView } from 'react-native';
import {
  KeyboardAwareScrollView as Scroller,
  type KeyboardAwareScrollViewRef,
} from 'react-native-keyboard-controller';
import { useIsLowWindow } from './keyboard_room';

/** With more, the field in use would leave a low window at its other end. */
const MOST_OFFSET_WHEN_LOW = 8;

interface KeyboardAwareScrollViewProps extends Omit<ComponentProps<typeof Scroller>, 'ref'> {
  ref?: Ref<ScrollView>;
}

/** For forms: scrolls the field that is typed in above the keyboard, and `bottomOffset` further. */
export function KeyboardAwareScrollView({
  ref,
  bottomOffset = 0,
  onLayout,
  ...props
}: KeyboardAwareScrollViewProps) {
  const isLow = useIsLowWindow();
  const scroller = useRef<KeyboardAwareScrollViewRef>(null);
  useImperativeHandle(ref, () => scroller.current!, []);
  const followField = (event: LayoutChangeEvent) => {
    onLayout?.(event);
    // What stood above has made way for the keyboard, and the field has moved with it.
    if (isLow && Keyboard.isVisible()) scroller.current?.assureFocusedInputVisible();
  };
  return (
    <Scroller
      ref={scroller}
      bottomOffset={isLow ? Math.min(bottomOffset, MOST_OFFSET_WHEN_LOW) : bottomOffset}
      onLayout={followField}
      {...props}
    />
  );
}
