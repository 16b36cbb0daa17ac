import { useContext, useState, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Theme } from '@/core/theme';
import { LocaleContext } from '@/core/locale';
import { DateTimePicker, type DateTimePickerProps } from '@/ui/date_time_picker';
import { DownIcon } from '@/ui/icon';
import { TextField } from '@/ui/text_field';
import { useStyled } from '@/ui/use_styled';

const LABEL_WIDTH = 96;

const makeStyles = (theme: Theme) =>
  StyleSheet.create({
    row: { minHeight: 44, flexDirection: 'row', gap: 8 },
    label: {
      width: LABEL_WIDTH,
      paddingVertical: 12,
      fontSize: 14,
      lineHeight: 20,
      color: theme['text-hint-color'],
    },
    labelAbove: { paddingTop: 0, paddingBottom: 6 },
    control: { flex: 1, minWidth: 0 },
    hint: { marginTop: 4, fontSize: 13, color: theme['text-hint-color'] },
    box: {
      minHeight: 44,
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'space-between',
      gap: 8,
      paddingHorizontal: 12,
      paddingVertical: 6,
      borderWidth: 1,
      borderRadius: 8,
      borderColor: theme['border-control-color'],
    },
    pressed: { backgroundColor: theme['background-basic-color-2'] },
    text: { flexShrink: 1, fontSize: 16, color: theme['text-basic-color'] },
  });

interface RowProps {
  label?: string;
  /** stands in parentheses below the control */
  hint?: string;
  /** gives the control the whole width, below the label */
  isWide?: boolean;
  children: ReactNode;
}

/** One line of the form: its label, and what it sets. The controls are named by themselves. */
export function Row({ label, hint, isWide, children }: RowProps) {
  const styles = useStyled(makeStyles);
  return (
    <View style={!isWide && styles.row}>
      {label !== undefined && (
        <Text aria-hidden style={[styles.label, isWide && styles.labelAbove]}>
          {label}
        </Text>
      )}
      <View style={!isWide && styles.control}>
        {children}
        {hint && <Text style={styles.hint}>({hint})</Text>}
      </View>
    </View>
  );
}

interface NumberFieldProps {
  label: string;
  value: number | undefined;
  /** what a text stands for, also one that is no number */
  read: (text: string) => number;
  onChange: (value: number) => void;
  /** nothing stands for 0 */
  isEmptyAtZero?: boolean;
}

/**
 * A number that counts with every key: on phones a tap on a button leaves the field its focus. The text stays as it
 * is typed until then.
 */
export function NumberField({ label, value, read, onChange, isEmptyAtZero }: NumberFieldProps) {
  const [typed, setTyped] = useState<string>();
  const written = value === undefined || (isEmptyAtZero && value === 0) ? '' : String(value);
  return (
    <TextField
      aria-label={label}
      inputMode="numeric"
      value={typed ?? written}
      onChangeText={(text) => {
        setTyped(text);
        onChange(read(text));
      }}
      onBlur={() => setTyped(undefined)}
    />
  );
}

interface DateBoxProps extends Pick<DateTimePickerProps, 'mode' | 'value' | 'min'> {
  label: string;
  /** the name of one of the user's formats */
  format: string;
  /** in place of a missing date */
  placeholder?: string;
  onChange: (date: Date) => void;
}

/** A date or time that opens its picker. */
export function DateBox({ label, value, format, placeholder = '', onChange, ...picker }: DateBoxProps) {
  const styles = useStyled(makeStyles);
  const locale = useContext(LocaleContext);
  const [isOpen, setIsOpen] = useState(false);
  const text = value ? (locale?.formatDate(value, format) ?? '') : placeholder;
  return (
    <>
      <Pressable
        role="button"
        aria-label={`${label}: ${text}`}
        onPress={() => setIsOpen(true)}
        style={({ pressed }) => [styles.box, pressed && styles.pressed]}
      >
        <Text style={styles.text}>{text}</Text>
        <DownIcon />
      </Pressable>
      <DateTimePicker
        {...picker}
        title={label}
        visible={isOpen}
        value={value}
        onCancel={() => setIsOpen(false)}
        onConfirm={(date) => {
          setIsOpen(false);
          onChange(date);
        }}
      />
    </>
  );
}

interface RadiosProps<Id extends string> {
  label: string;
  options: readonly Id[];
  selected: Id;
  /** called with another one than the selected */
  onSelect: (id: Id) => void;
}

const makeRadioStyles = (theme: Theme) =>
  StyleSheet.create({
    group: { flexDirection: 'row', gap: 16 },
    radio: { minHeight: 44, flexDirection: 'row', alignItems: 'center', gap: 8 },
    ring: {
      width: 20,
      height: 20,
      alignItems: 'center',
      justifyContent: 'center',
      borderWidth: 1.5,
      borderRadius: 10,
      borderColor: theme['border-control-color'],
    },
    selected: { borderColor: theme['background-primary-color'] },
    dot: { width: 10, height: 10, borderRadius: 5, backgroundColor: theme['background-primary-color'] },
    text: { fontSize: 16, color: theme['text-basic-color'] },
  });

/** Options that exclude each other, shown by their own words. */
export function Radios<Id extends string>({ label, options, selected, onSelect }: RadiosProps<Id>) {
  const styles = useStyled(makeRadioStyles);
  return (
    <View role="radiogroup" aria-label={label} style={styles.group}>
      {options.map((option) => (
        <Pressable
          key={option}
          role="radio"
          aria-checked={option === selected}
          onPress={() => option !== selected && onSelect(option)}
          style={styles.radio}
        >
          <View style={[styles.ring, option === selected && styles.selected]}>
            {option === selected && <View style={styles.dot} />}
          </View>
          <Text style={styles.text}>{option}</Text>
        </Pressable>
      ))}
    </View>
  );
}

/** Labels and options come from the texts about repeating. */
export const useTexts = () => useTranslation('recurring').t;
