import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useTheme } from '@/core/theme';
import { BusyButton } from './busy_button';
import { PlusIcon } from './icon';
import { IconButton, type IconButtonProps } from './icon_button';

/** Holds the buttons of one top-bar part. */
export function TopBarButtons({ children }: { children?: ReactNode }) {
  return <View style={styles.group}>{children}</View>;
}

/** The plus of a top bar; it has no content of its own. */
export function TopBarCreateButton({ label = 'Create', ...button }: Partial<IconButtonProps>) {
  const theme = useTheme();
  return (
    <IconButton label={label} {...button}>
      <PlusIcon size={22} color={theme['text-primary-color']} />
    </IconButton>
  );
}

interface TopBarButtonProps {
  /** only the icon given as its child, without a frame; otherwise small and solid, with a text */
  transparent?: boolean;
  /** names a button without a text, for screen readers */
  label?: string;
  accessoryLeft?: ReactNode;
  onPress?: () => void;
  children: ReactNode;
}

export function TopBarButton({ transparent, label, accessoryLeft, onPress, children }: TopBarButtonProps) {
  if (transparent)
    return (
      <IconButton label={label ?? 'More'} onPress={onPress}>
        {children}
      </IconButton>
    );
  return (
    <BusyButton size="small" aria-label={label} accessoryLeft={accessoryLeft} onPress={onPress}>
      {children}
    </BusyButton>
  );
}

const styles = StyleSheet.create({
  group: { flexDirection: 'row', alignItems: 'center' },
});
