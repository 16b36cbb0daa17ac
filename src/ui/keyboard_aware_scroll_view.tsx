import { useEffect, useEffectEvent, useImperativeHandle, useRef, type ComponentProps, type Ref } from 'react';
import { useWindowDimensions, type ScrollView } from 'react-native';
import {
  KeyboardAwareScrollView as Scroller,
  KeyboardEvents,
  type KeyboardAwareScrollViewRef,
} from 'react-native-keyboard-controller';
import { showWholeField } from './keep_field_in_view';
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
  onContentSizeChange,
  onScrollBeginDrag,
  ...props
}: KeyboardAwareScrollViewProps) {
  const isLow = useIsLowWindow();
  const room = isLow ? Math.min(bottomOffset, MOST_OFFSET_WHEN_LOW) : bottomOffset;
  const { height } = useWindowDimensions();
  const scroller = useRef<KeyboardAwareScrollViewRef>(null);
  useImperativeHandle(ref, () => scroller.current!, []);
  /** the open keyboard's height, until the user scrolls elsewhere */
  const covered = useRef(0);
  // What stands above the field may make way for the keyboard, or come late, and the field moves with it.
  const followField = () => {
    if (!covered.current) return;
    if (!showWholeField(scroller.current, height - covered.current - room))
      scroller.current?.assureFocusedInputVisible(); // the line that is written
  };
  // While the keyboard moves, the field is scrolled by the place that it had before.
  const followKeyboard = useEffectEvent((keyboardHeight: number) => {
    covered.current = keyboardHeight;
    followField();
  });
  useEffect(() => {
    const subscriptions = [
      KeyboardEvents.addListener('keyboardDidShow', (event) => followKeyboard(event.height)),
      KeyboardEvents.addListener('keyboardWillHide', () => followKeyboard(0)),
    ];
    return () => subscriptions.forEach((subscription) => subscription.remove());
  }, []);
  return (
    <Scroller
      ref={scroller}
      bottomOffset={room}
      onLayout={(event) => {
        onLayout?.(event);
        followField();
      }}
      onContentSizeChange={(width, height) => {
        onContentSizeChange?.(width, height);
        followField();
      }}
      onScrollBeginDrag={(event) => {
        onScrollBeginDrag?.(event);
        covered.current = 0;
      }}
      {...props}
    />
  );
}
