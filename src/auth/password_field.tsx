import { useState } from 'react';
import { useTheme } from '@/core/theme';
import { HideIcon, ShowIcon } from '@/ui/icon';
import { IconButton } from '@/ui/icon_button';
import { TextField, type TextFieldProps } from '@/ui/text_field';

/** Hides what is typed until the user wants to see it. */
export function PasswordField(props: TextFieldProps) {
  const theme = useTheme();
  const [visible, setVisible] = useState(false);
  const Icon = visible ? HideIcon : ShowIcon;
  return (
    <TextField
      autoCapitalize="none"
      autoCorrect={false}
      secureTextEntry={!visible}
      accessoryRight={
        <IconButton
          label={visible ? 'Hide password' : 'Show password'}
          onPress={() => setVisible(!visible)}
          style={{ marginRight: -12 }}
        >
          <Icon size={20} color={theme['text-hint-color']} />
        </IconButton>
      }
      {...props}
    />
  );
}
