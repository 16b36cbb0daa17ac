import { useEffect, useRef, useState } from 'react';
import { StyleSheet, type TextInput as TextInputHandle } from 'react-native';
import { useTheme, type Theme } from '@/core/theme';
import { PlusIcon } from './icon';
import { TextField } from './text_field';
import { useStyled } from './use_styled';

export interface InlineAddInputProps {
  /** the text to begin with, such as the name that is being changed; the field follows it when it changes */
  value?: string;
  /** takes the keyboard when it turns true */
  focus?: boolean;
  placeholder?: string;
  /** when a promise that it returns fails, the field has the text again, unless the next one is being typed */
  onSubmit: (text: string) => unknown;
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    field: { borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: theme['border-basic-color-5'] },
  });

/** The one-line field under a list: return hands over the text and leaves the field ready for the next one. */
export function InlineAddInput({ value = '', focus = false, placeholder, onSubmit }: InlineAddInputProps) {
  const theme = useTheme();
  const styles = useStyled(makeStyles);
  const input = useRef<TextInputHandle>(null);
  const [text, setText] = useState(value);
  const [given, setGiven] = useState(value);
  // What was being typed comes back when the name has been changed.
  const [draft, setDraft] = useState('');
  if (given !== value) {
    setGiven(value);
    if (!given) setDraft(text);
    setText(value || draft);
  }
  useEffect(() => {
    if (focus) input.current?.focus();
  }, [focus]);

  const submit = () => {
    const entry = text.trim();
    if (!entry) return;
    setText('');
    Promise.resolve(onSubmit(entry)).catch(() => setText((typed) => typed || entry));
  };
  return (
    <TextField
      ref={input}
      plain
      value={text}
      onChangeText={setText}
      placeholder={placeholder}
      accessoryLeft={<PlusIcon size={18} color={theme['text-hint-color']} />}
      blurOnSubmit={false}
      returnKeyType="done"
      onSubmitEditing={submit}
      style={styles.field}
    />
  );
}
