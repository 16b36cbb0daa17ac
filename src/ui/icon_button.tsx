import type { ReactNode, Ref } from 'react';
import {
  Pressable,
  StyleSheet,
  type PressableProps,
  type StyleProp,
  type View,
  type ViewStyle,
} from 'react-native';

export interface IconButtonProps extends Omit<PressableProps, 'children' | 'style'> {
  ref?: Ref<View>;
  /** what it does, for screen readers */
  label: string;
  /** the icon */
  children: ReactNode;
  style?: StyleProp<ViewStyle>;
}

/** A button without a frame, 44 by 44, that shows only an icon. */
export function IconButton({ label, children, style, ...pressable }: IconButtonProps) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      {...pressable}
      style={({ pressed }) => [styles.button, pressed && styles.pressed, style]}
    >
      {children}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.5 },
});
