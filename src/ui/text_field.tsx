import { useId, useState, type ReactNode, type Ref } from 'react';
import {
  StyleSheet,
  Text,
  View,
  type StyleProp,
  type TextInput as TextInputHandle,
  type TextInputProps,
  type TextStyle,
  type ViewStyle,
} from 'react-native';
import { useTheme, type Theme } from '@/core/theme';
import { useAnnouncement } from './announce';
import { getStatusColor, type ControlStatus } from './control_status';
import { TextInput } from './text_input';
import { useStyled } from './use_styled';

export interface TextFieldProps extends Omit<TextInputProps, 'style'> {
  ref?: Ref<TextInputHandle>;
  /** stands above the field, and names it for screen readers; without one the placeholder does */
  label?: string;
  /** stands below the field: a hint, or what is wrong */
  caption?: string;
  /** an alert tells the same: screen readers needn't say it twice */
  isTold?: boolean;
  status?: ControlStatus;
  size?: 'small' | 'medium' | 'large';
  disabled?: boolean;
  /** without a box, for fields that stand in a list or a header */
  plain?: boolean;
  accessoryLeft?: ReactNode;
  accessoryRight?: ReactNode;
  style?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
}

const heights = { small: 40, medium: 44, large: 48 };

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    label: { marginBottom: 4, fontSize: 13, fontWeight: '500', color: theme['text-hint-color'] },
    box: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 8,
      paddingHorizontal: 12,
      borderWidth: 1,
      borderRadius: 8,
      borderColor: theme['border-control-color'],
      backgroundColor: theme['background-basic-color-1'],
    },
    plain: { borderWidth: 0, borderRadius: 0, paddingHorizontal: 0, backgroundColor: 'transparent' },
    disabled: { backgroundColor: theme['background-basic-color-2'] },
    // 16 is also the least size at which a phone's browser doesn't zoom into the field.
    text: {
      flex: 1,
      minWidth: 0,
      alignSelf: 'stretch',
      paddingHorizontal: 0,
      paddingVertical: 0,
      fontSize: 16,
      color: theme['text-basic-color'],
      // The box shows the focus by its border. A browser draws its own ring in any width unless it has a style.
      outlineWidth: 0,
      outlineStyle: 'solid',
    },
    // It is still read: an address, a role.
    disabledText: { color: theme['text-hint-color'] },
    manyLines: { minHeight: 96, paddingVertical: 10, textAlignVertical: 'top' },
    caption: { marginTop: 4, fontSize: 13, color: theme['text-hint-color'] },
  });

/** The kit's text field. Every property of the system's text input is passed on to it. */
export function TextField({
  label,
  caption,
  isTold,
  status = 'basic',
  size = 'medium',
  disabled,
  plain,
  accessoryLeft,
  accessoryRight,
  style,
  textStyle,
  onFocus,
  onBlur,
  ...input
}: TextFieldProps) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  const [focused, setFocused] = useState(false);
  const captionId = useId();
  const speaks = status === 'danger' && !isTold;
  const marked = status !== 'basic' && status !== 'control';
  useAnnouncement(speaks && caption);
  const borderColor = marked ? getStatusColor(theme, status) : theme['background-primary-color'];
  return (
    <View style={style}>
      {label ? <Text style={styles.label}>{label}</Text> : null}
      <View
        style={[
          styles.box,
          { minHeight: heights[size] },
          disabled && styles.disabled,
          plain && styles.plain,
          (focused || marked) && { borderColor },
        ]}
      >
        {accessoryLeft}
        <TextInput
          aria-label={label ?? input.placeholder}
          aria-invalid={status === 'danger' || undefined}
          // Browsers and phones know what belongs to a field under different names.
          aria-describedby={caption ? captionId : undefined}
          accessibilityHint={caption}
          editable={!disabled}
          placeholderTextColor={theme['text-hint-color']}
          selectionColor={theme['background-primary-color']}
          {...input}
          onFocus={(event) => {
            setFocused(true);
            onFocus?.(event);
          }}
          onBlur={(event) => {
            setFocused(false);
            onBlur?.(event);
          }}
          style={[
            styles.text,
            input.multiline && styles.manyLines,
            disabled && styles.disabledText,
            textStyle,
          ]}
        />
        {accessoryRight}
      </View>
      {caption ? (
        <Text
          id={captionId}
          style={[styles.caption, marked && { color: getStatusColor(theme, status) }]}
          aria-live={speaks ? 'polite' : undefined}
        >
          {caption}
        </Text>
      ) : null}
    </View>
  );
}
