import { Pressable, StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { useTheme } from '@/core/theme';
import { PlusIcon } from './icon';
import { TouchMargin } from './touch_margin';

export interface PlusButtonProps {
  onPress?: () => void;
  /** what it adds, for screen readers */
  label?: string;
  noBorder?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** The small plus of section headers. */
export function PlusButton({ onPress, label = 'Add', noBorder, style }: PlusButtonProps) {
  const theme = useTheme();
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        !noBorder && { borderWidth: 1, borderColor: theme['border-control-color'] },
        pressed && styles.pressed,
        style,
      ]}
    >
      <TouchMargin size={10} />
      <PlusIcon size={16} color={theme['text-primary-color']} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: { width: 24, height: 24, borderRadius: 6, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.5 },
});
