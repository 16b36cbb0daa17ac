import type { ReactNode } from 'react';
import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { KeyboardAvoidingView } from 'react-native-keyboard-controller';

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

const styles = StyleSheet.create({ container: { flex: 1 } });
