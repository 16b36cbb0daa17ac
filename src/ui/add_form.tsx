import { useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { useTheme } from '@/core/theme';
import { BusyButton } from './busy_button';
import { TrashIcon } from './icon';
import { TextField } from './text_field';

interface AddFormProps {
  /** the name to begin with */
  value?: string;
  btnText: string;
  loading?: boolean;
  /** adds a second field */
  secondaryInput?: { value?: string; placeholder?: string };
  onSubmit: (name: string, secondaryText: string) => void;
  /** adds a button that removes what is being named */
  onRemove?: () => void;
}

/** Asks for a name. */
export function AddForm({ value = '', btnText, loading, secondaryInput, onSubmit, onRemove }: AddFormProps) {
  const theme = useTheme();
  const [name, setName] = useState(value);
  const [secondaryText, setSecondaryText] = useState(secondaryInput?.value ?? '');
  const submit = () => {
    Keyboard.dismiss();
    onSubmit(name, secondaryText);
  };
  return (
    <View style={styles.form}>
      <TextField
        size="large"
        multiline
        autoFocus
        value={name}
        onChangeText={setName}
        placeholder="Give it a name..."
      />
      {secondaryInput && (
        <TextField
          size="large"
          multiline
          value={secondaryText}
          onChangeText={setSecondaryText}
          placeholder={secondaryInput.placeholder}
        />
      )}
      <View style={styles.buttons}>
        {onRemove && (
          <BusyButton status="danger" appearance="ghost" aria-label="Remove" onPress={onRemove}>
            <TrashIcon size={20} color={theme['text-danger-color']} />
          </BusyButton>
        )}
        <BusyButton
          status="success"
          loading={loading}
          disabled={!name.trim()}
          onPress={submit}
          style={styles.submit}
        >
          {btnText}
        </BusyButton>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  form: { padding: 16, gap: 16 },
  buttons: { flexDirection: 'row', gap: 8 },
  submit: { flex: 1 },
});
