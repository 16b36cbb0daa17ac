import { Pressable, StyleSheet } from 'react-native';
import type { Theme } from '@/core/theme';
import { DownIcon, UpIcon } from '@/ui/icon';
import { useStyled } from '@/ui/use_styled';

interface CollapseToggleProps {
  /** of the group */
  name?: string;
  isCollapsed: boolean;
  /** the caller knows which way to go */
  onToggle: () => void;
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    button: { width: 44, minHeight: 44, alignItems: 'center', justifyContent: 'center' },
    pressed: { opacity: 0.5 },
    arrow: { color: theme['text-hint-color'] },
  });

/** The arrow beside a group's head that folds and unfolds the group. */
export function CollapseToggle({ name = '', isCollapsed, onToggle }: CollapseToggleProps) {
  const styles = useStyled(makeStyles);
  const Arrow = isCollapsed ? UpIcon : DownIcon;
  return (
    <Pressable
      role="button"
      aria-label={`${isCollapsed ? 'Expand' : 'Collapse'} group ${name}`.trim()}
      aria-expanded={!isCollapsed}
      onPress={onToggle}
      style={({ pressed }) => [styles.button, pressed && styles.pressed]}
    >
      <Arrow size={16} color={styles.arrow.color} />
    </Pressable>
  );
}
