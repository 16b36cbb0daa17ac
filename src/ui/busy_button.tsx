import type { ReactNode } from 'react';
import {
  ActivityIndicator,
  Pressable,
  StyleSheet,
  Text,
  View,
  type PressableProps,
  type StyleProp,
  type ViewStyle,
} from 'react-native';
import { useTheme, type Theme } from '@/core/theme';
import { getStatusColor, type ControlStatus } from './control_status';
import { TouchMargin } from './touch_margin';

export interface BusyButtonProps extends Omit<PressableProps, 'children' | 'style'> {
  /** its label */
  children?: ReactNode;
  status?: ControlStatus;
  appearance?: 'filled' | 'outline' | 'ghost';
  size?: 'small' | 'medium' | 'large';
  /** shows a spinner, and refuses presses meanwhile */
  loading?: boolean;
  disabled?: boolean;
  accessoryLeft?: ReactNode;
  style?: StyleProp<ViewStyle>;
}

const heights = { small: 32, medium: 44, large: 48 };

function getColors(theme: Theme, status: ControlStatus, appearance: BusyButtonProps['appearance']) {
  const color = getStatusColor(theme, status);
  if (appearance === 'ghost') return { text: color, background: undefined, border: undefined };
  if (appearance === 'outline') {
    const border = status === 'basic' ? theme['border-control-color'] : color;
    return { text: color, background: undefined, border };
  }
  if (status === 'basic' || status === 'control')
    return { text: color, background: theme['background-basic-color-3'], border: undefined };
  const background =
    status === 'danger' ? theme['background-danger-color'] : theme['background-primary-color'];
  return { text: theme['text-control-color'], background, border: undefined };
}

export function BusyButton({
  children,
  status = 'primary',
  appearance = 'filled',
  size = 'medium',
  loading = false,
  disabled = false,
  accessoryLeft,
  style,
  ...pressable
}: BusyButtonProps) {
  const theme = useTheme();
  const isFilled = appearance === 'filled' && status !== 'basic' && status !== 'control';
  // Its label could hardly be read on a paler accent colour.
  const { text, background, border } =
    isFilled && disabled
      ? { text: theme['text-disabled-color'], background: theme['background-basic-color-3'] }
      : getColors(theme, status, appearance);
  // Where the system's colours replace the app's, only a border shows the shape of what is filled.
  const edge = border ?? background;
  const small = size === 'small';
  return (
    <Pressable
      role="button"
      aria-busy={loading}
      {...pressable}
      disabled={disabled || loading}
      style={({ pressed }) => [
        styles.button,
        { minHeight: heights[size], backgroundColor: background },
        small && styles.small,
        edge ? { borderWidth: 1, borderColor: edge } : null,
        pressed && styles.pressed,
        disabled && !isFilled && styles.disabled,
        style,
      ]}
    >
      {/* It is measured from inside the border. */}
      {small && <TouchMargin size={edge ? 7 : 6} />}
      <View style={[styles.content, loading && styles.covered]}>
        {accessoryLeft}
        {typeof children === 'string' || typeof children === 'number' ? (
          <Text style={[styles.text, { color: text, fontSize: small ? 14 : 16 }]}>{children}</Text>
        ) : (
          children
        )}
      </View>
      {loading && <ActivityIndicator style={StyleSheet.absoluteFill} size="small" color={text} />}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: { alignItems: 'center', justifyContent: 'center', paddingHorizontal: 16, borderRadius: 8 },
  small: { paddingHorizontal: 12, borderRadius: 6 },
  pressed: { opacity: 0.7 },
  disabled: { opacity: 0.45 },
  content: { maxWidth: '100%', flexDirection: 'row', alignItems: 'center', gap: 8 },
  // The label keeps its place, so that the button doesn't change its width.
  covered: { opacity: 0 },
  text: { flexShrink: 1, fontWeight: '600', textAlign: 'center' },
});
