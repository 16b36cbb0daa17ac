import { useRef, useState } from 'react';
import {
  Pressable,
  StyleSheet,
  Text,
  TextInput,
  type StyleProp,
  type TextInput as TextInputHandle,
  type ViewStyle,
} from 'react-native';
import type { Theme } from '@/core/theme';
import { useStyled } from './use_styled';

export interface CodeInputProps {
  cells: number;
  /** called with the whole code each time that every cell is filled */
  onFill: (code: string) => void;
  label?: string;
  autoFocus?: boolean;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** The code after an entry: digits only, and a digit typed behind a full code begins the next one. */
export function readCode(entry: string, before: string, cells: number): string {
  const digits = entry.replace(/\D/g, '');
  const beginsAnew = before.length === cells && digits.length > cells && digits.startsWith(before);
  return digits.slice(beginsAnew ? cells : 0).slice(0, cells);
}

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    row: { flexDirection: 'row', justifyContent: 'center', gap: 8 },
    cell: {
      width: 44,
      minHeight: 52,
      borderWidth: 1,
      borderRadius: 8,
      borderColor: theme['border-control-color'],
      textAlign: 'center',
      paddingVertical: 11,
      fontSize: 22,
      fontWeight: '500',
      color: theme['text-basic-color'],
    },
    next: { borderColor: theme['background-primary-color'] },
    // The field itself lies unseen over the cells, so that pasting, and codes offered by the keyboard, work.
    input: { ...StyleSheet.absoluteFill, opacity: 0, fontSize: 16 },
  });

/** One cell for each digit of a code that was sent to the user or stands in an authenticator app. */
export function CodeInput({ cells, onFill, label = 'Code', autoFocus, disabled, style }: CodeInputProps) {
  const styles = useStyled(makeStyles);
  const input = useRef<TextInputHandle>(null);
  const [code, setCode] = useState('');
  const [focused, setFocused] = useState(false);
  const change = (entry: string) => {
    const next = readCode(entry, code, cells);
    setCode(next);
    if (next.length === cells && next !== code) onFill(next);
  };
  return (
    <Pressable
      accessible={false}
      tabIndex={-1}
      style={[styles.row, style]}
      onPress={() => input.current?.focus()}
    >
      {Array.from({ length: cells }, (_, index) => (
        <Text
          key={index}
          aria-hidden
          maxFontSizeMultiplier={1.4}
          style={[styles.cell, focused && index === Math.min(code.length, cells - 1) && styles.next]}
        >
          {code[index]}
        </Text>
      ))}
      <TextInput
        ref={input}
        aria-label={label}
        value={code}
        onChangeText={change}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        autoFocus={autoFocus}
        editable={!disabled}
        inputMode="numeric"
        autoComplete="one-time-code"
        textContentType="oneTimeCode"
        caretHidden
        style={styles.input}
      />
    </Pressable>
  );
}
