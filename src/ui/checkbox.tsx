import { Pressable, StyleSheet, View } from 'react-native';
import { useTheme, type Theme } from '@/core/theme';
import { CheckIcon } from './icon';
import { TouchMargin } from './touch_margin';
import { useStyled } from './use_styled';

export interface CheckboxProps {
  checked?: boolean;
  disabled?: boolean;
  /** names it for screen readers */
  label?: string;
  onChange?: (checked: boolean) => void;
}

const SIZE = 20;

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    touch: { width: SIZE, height: SIZE },
    box: {
      flex: 1,
      alignItems: 'center',
      justifyContent: 'center',
      borderWidth: 1.5,
      borderRadius: 6,
      borderColor: theme['border-control-color'],
    },
    checked: {
      borderColor: theme['background-primary-color'],
      backgroundColor: theme['background-primary-color'],
    },
    disabled: { opacity: 0.45 },
  });

export function Checkbox({ checked = false, disabled, label, onChange }: CheckboxProps) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  return (
    <Pressable
      role="checkbox"
      aria-label={label}
      aria-checked={checked}
      disabled={disabled}
      onPress={() => onChange?.(!checked)}
      style={styles.touch}
    >
      <TouchMargin size={(44 - SIZE) / 2} />
      <View style={[styles.box, checked && styles.checked, disabled && styles.disabled]}>
        {checked && <CheckIcon size={14} color={theme['text-control-color']} />}
      </View>
    </Pressable>
  );
}
