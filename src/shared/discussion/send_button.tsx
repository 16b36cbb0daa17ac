import { StyleSheet } from 'react-native';
import { useTheme } from '@/core/theme';
import { CheckIcon, SendIcon } from '@/ui/icon';
import { IconButton, type IconButtonProps } from '@/ui/icon_button';

interface SendButtonProps extends Pick<IconButtonProps, 'onPress' | 'onLongPress' | 'accessibilityActions'> {
  enabled: boolean;
  /** keeps a changed message in place of sending one */
  saves?: boolean;
  onAccessibilityAction?: () => void;
}

export function SendButton({ enabled, saves, ...pressable }: SendButtonProps) {
  const theme = useTheme();
  const Icon = saves ? CheckIcon : SendIcon;
  return (
    <IconButton
      label={saves ? 'Save' : 'Send'}
      aria-disabled={!enabled}
      disabled={!enabled}
      {...pressable}
      style={styles.button}
    >
      <Icon size={22} color={theme[enabled ? 'text-primary-color' : 'text-disabled-color']} />
    </IconButton>
  );
}

const styles = StyleSheet.create({ button: { height: 47 } });
