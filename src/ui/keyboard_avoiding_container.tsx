import type { ReactNode } from 'react';
import { StyleSheet, type StyleProp, type ViewProps, type ViewStyle } from 'react-native';
import { KeyboardAvoidingView, KeyboardStickyView } from 'react-native-keyboard-controller';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useIsLowWindow } from './keyboard_room';

/** Stands once around the app: without it no screen hears of the keyboard. */
export { KeyboardProvider } from 'react-native-keyboard-controller';

/**
 * Keeps a screen's content above the on-screen keyboard. It finds its own place on the screen; `additionalOffset`
 * lifts it further, for something that floats over its lower edge.
 */
export function KeyboardAvoidingContainer({
  additionalOffset = 0,
  style,
  children,
}: {
  additionalOffset?: number;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}) {
  return (
    <KeyboardAvoidingView
      behavior="padding"
      automaticOffset
      keyboardVerticalOffset={additionalOffset}
      style={[styles.container, style]}
    >
      {children}
    </KeyboardAvoidingView>
  );
}

/**
 * For what stands below a `KeyboardAwareScrollView`: the keyboard lifts it, over the lower part of what scrolls. In a low
 * window it would cover the field in use, and stays where it is.
 */
export function KeyboardFooter(props: ViewProps) {
  const { bottom } = useSafeAreaInsets(); // its screen keeps that much free below
  return <KeyboardStickyView enabled={!useIsLowWindow()} offset={{ opened: bottom }} {...props} />;
}

const styles = StyleSheet.create({ container: { flex: 1 } });
