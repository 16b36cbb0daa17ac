import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

// Browsers make the page smaller for the keyboard themselves.

export const KeyboardProvider = ({ children }: { children?: ReactNode }) => children;

export const KeyboardAvoidingContainer = ({
  style,
  children,
}: {
  additionalOffset?: number;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}) => <View style={[styles.container, style]}>{children}</View>;

export { View as KeyboardFooter };

const styles = StyleSheet.create({ container: { flex: 1 } });
